using Engine.Objects;

namespace Client.Framework.Windows;

/// <summary>Gives the stacking logic the fade, the input lock and the input shield of the window container.</summary>
public sealed class GuiLogicContainer : Component
{
    private readonly LockGuiObject _lock = null!;
    private readonly InputShield _shield = null!;

    /// <summary>The lock time that each request adds, in seconds.</summary>
    private readonly float _maxTime = 10;

    public FadeLayer Fade { get; init; } = null!;

    public bool IsLocked => _lock.Object.IsActive;

    public void SetTimer() => _lock.Add(_maxTime);

    public void ResetTimer()
    {
        _lock.Object.SetActive(false);
        _shield.Refresh();
    }

    /// <inheritdoc cref="InputShield.Add"/>
    public void Shield(IGuiServiceData window, GuiProgressData change) => _shield.Add(window, change, _maxTime);
}
