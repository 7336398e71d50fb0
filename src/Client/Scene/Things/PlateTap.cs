using Engine.Canvas;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>Passes taps on a name plate to its object. The plate moves and is as wide as its text, so it has its own collider.</summary>
public sealed class PlateTap : Component, ITap
{
    private readonly TapActivation _target = null!;
    private readonly RectTransform _plate = null!;

    private BoxCollider Area => field ??= Object.Get<BoxCollider>()!;

    // Plates lie over the pictures of all things.
    public int GetSortingOrder() => int.MaxValue;

    public SceneObject GetGameObjectInstance() => Object;

    public void Tap()
    {
        if (_target.IsEnabled)
        {
            _target.Tap();
        }
    }

    protected override void OnStarted() => IIC.Find<IInputController>()?.RegisterITap(this);

    protected override void OnLateUpdate()
    {
        Area.IsEnabled = _target.IsEnabled && _plate.Object.IsActive;
        Area.Size = _plate.Box.Size;
        Transform.Position = _plate.Position;
    }
}
