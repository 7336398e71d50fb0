using Client.Framework.App;
using Engine.Objects;

namespace Client.Framework.Windows;

/// <summary>Covers all windows and swallows input while it is active. It times out, so a failed window change cannot freeze the game.</summary>
public sealed class LockGuiObject : Component
{
    private float _secondsLeft;

    public void Add(float seconds)
    {
        _secondsLeft += seconds;
        Object.SetActive(_secondsLeft > 0);
    }

    // A focused button would still react to the keyboard.
    protected override void OnEnabled() => Object.Loop.Input.Focus(null);

    protected override void OnDisabled() => _secondsLeft = 0;

    protected override void OnUpdate()
    {
        _secondsLeft -= Object.Loop.Time.Delta;
        if (_secondsLeft <= 0)
        {
            ErrorUtility.Error("Max lock time. Lock Disabled", LogSystemType.Default);
            Object.SetActive(false);
        }
    }
}
