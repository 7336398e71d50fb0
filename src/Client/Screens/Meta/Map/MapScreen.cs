using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;
using Client.Story;
using Engine.Loop;

namespace Client.Screens.Meta;

/// <summary>The world map's view. Its zones take presses only while it is shown.</summary>
public sealed class MapScreen : BaseWindow<MapModel>
{
    /// <summary>Gives a lesson time to start, and keeps the press that opened the map from also opening a zone.</summary>
    private const int FramesBeforeInput = 3;

    private readonly WorldStaticView _world = new();
    private readonly ColliderInputController[] _controllers = [];
    private readonly ColliderInputController _tutorial = null!;
    private ViewDataHandler _handler = null!;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    protected override void OnIniting(MapModel model)
    {
        if (_handler.GetWorld(model.WorldId) is { } world)
        {
            _world.SetData(world);
        }

        SetZonesEnabled(false);
    }

    protected override void OnShowing(Action callback) => Object.Loop.Start(EnableInputAndShow(callback), Object);

    protected override void OnHiding(Action callback)
    {
        SetZonesEnabled(false);
        base.OnHiding(callback);
    }

    private IEnumerator<Wait?> EnableInputAndShow(Action callback)
    {
        for (var frame = 0; frame < FramesBeforeInput; frame++)
        {
            yield return Wait.EndOfFrame;
        }

        if (SelectionService.Active)
        {
            _tutorial.IsEnabled = true;
        }
        else
        {
            SetZonesEnabled(true);
        }

        base.OnShowing(callback);
    }

    private void SetZonesEnabled(bool isEnabled) => Array.ForEach(_controllers, controller => controller.IsEnabled = isEnabled);
}
