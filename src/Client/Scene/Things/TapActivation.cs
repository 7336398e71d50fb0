using System.Numerics;
using Client.Story;
using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Data;

namespace Client.Scenes;

/// <summary>Reports taps on an interactive object, and lets a tutorial point at it.</summary>
public sealed class TapActivation : InteractiveObjectActivation, ITap, IControlId, IDisposable
{
    private readonly bool _useForTutorial = false;
    private readonly string _id = "";
    private readonly RectTransform _control = null!;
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

    public int GetSortingOrder() => TappedObject.SortingOrderOf(Object);

    public SceneObject GetGameObjectInstance() => Object;

    public Action GetAction() => Tap;

    public bool GetEnabled(int currentContextId) => true;

    public void Dispose() => IIC.Get<IInputController>().UnregisterITap(this);
}
