using System.Numerics;
using Client.Battle;
using Client.Hud;
using Client.Scenes;
using Client.Story;
using CoreGameplay;

namespace Client.Personages;

/// <summary>A character on a stage: besides taps, a long touch opens its panel and a tutorial can point at it.</summary>
public class SelectionModule : TransportSelectionModule, ILongTouchable, IControlId
{
    private const string TutorialIdPattern = "tutor_base_attack_{0}";

    // The tutorial's frame also holds the pointer and the health bar above the figure.
    private const float OverlayHeight = 80;

    // Added to the figure's size for the tutorial's frame.
    private static readonly Vector2 FrameMargin = new(60, 60);

    public SelectionModule(ModuleContainer container)
        : base(container) => IIC.Get<IInputController>().RegisterILongTouchable(this);

    public Vector2 Size => View.Bounds.Size + FrameMargin + new Vector2(0, OverlayHeight);

    public Vector3 Position => new(View.Bounds.Center + new Vector2(0, OverlayHeight / 2), 0);

    public string Id { get; private set; } = TutorialIdPattern;

    public int ArrowPositionIndex => 0;

    public bool GetEnabled(int currentContextId) => true;

    public Action GetHoldAction() => Touch;

    public override void SetTutorialData(object data) => Id = string.Format(TutorialIdPattern, data);

    /// <summary>Opens the panel at the top corner of the figure, on the side that the character faces.</summary>
    public void Touch()
    {
        if (modules.Get<IPersonageUIModel>() is not { } overlay)
        {
            return;
        }

        var bounds = View.Bounds;
        var corner = new Vector3(bounds.Center.X + (bounds.Size.X / 2 * Facing()), bounds.Max.Y, 0);
        overlay.InfoWindow(IIC.Get<IUIController>().GetCanvasPosition(corner));
    }

    public override void Dispose()
    {
        IIC.Find<IInputController>()?.UnregisterILongTouchable(this);
        base.Dispose();
    }

    private int Facing()
    {
        if (modules.Get<Data>() is MobData)
        {
            return -1;
        }

        return IIC.Get<IBattleController>().State == BattleStateType.NonActive ? (int)IIC.Get<IUnitsControl>().Orientation : 1;
    }
}
