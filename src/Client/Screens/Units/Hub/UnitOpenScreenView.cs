using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Units;

/// <summary>A button of the hub that opens one of its windows.</summary>
public sealed class UnitOpenScreenView : Component
{
    private readonly UnitScreenType _type = default;

    /// <summary>Defaults to the button on the same object.</summary>
    private readonly Button? _button = null;

    private Action<UnitScreenType>? _callback;

    public void SetCallback(Action<UnitScreenType> callback) => _callback = callback;

    protected override void OnCreated() => (_button ?? Object.Get<Button>()!).Click.Add(() => _callback?.Invoke(_type));
}
