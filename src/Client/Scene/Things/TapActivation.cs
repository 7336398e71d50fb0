using System.Numerics;
using Client.Story;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Objects;
using RiziVuder.Data;

namespace Client.Scenes;

/// <summary>Reports taps on an interactive object, and lets a tutorial point at it.</summary>
public sealed class TapActivation : InteractiveObjectActivation, ITap, IControlId, IDisposable
{
    private readonly bool _useForTutorial = false;
    private readonly string _id = "";
    private readonly RectTransform _control = null!;
    private readonly SceneObject _figure = null!;
    private readonly int _arrowPosition = 0;

    public override bool UseForTutorial => _useForTutorial;

    public string Id => _id;

    public Vector2 Size => new(_control.Width, _control.Height);

    public Vector3 Position => _control.Position;

    public int ArrowPositionIndex => _arrowPosition;

    public override void Initialize(string id)
    {
        base.Initialize(id);
        IIC.Get<IInputController>().RegisterITap(this);
        LogicController.I.RegisterIDisposable(this);
    }

    public void Tap() => Report(ActivationTriggerType.TapObject);

    /// <summary>As the things of a room are drawn: by the order of their pictures, then by their place among the room's children.</summary>
    public int GetSortingOrder()
    {
        const int MostThings = 1000;
        var thing = Object.Parent!.Parent!;
        return (_figure.GetAllInChildren<Drawable>(includeInactive: true).Max(part => part.SortingOrder) * MostThings) + thing.SiblingIndex;
    }

    public SceneObject GetGameObjectInstance() => Object;

    public Action GetAction() => Tap;

    public bool GetEnabled(int currentContextId) => true;

    public void Dispose() => IIC.Get<IInputController>().UnregisterITap(this);
}
