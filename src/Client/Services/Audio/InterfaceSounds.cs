/*
 * Listens to clicks and to windows being shown and hidden, and plays a fixed sound for each
 * through the audio service. The set of open dialogs links showing to hiding, so a closing sound
 * follows only an opening that was counted. Dispose removes the handlers.
 */
using Client.Framework.Windows;
using Engine.Canvas;
using Engine.Input;

namespace Client.Services;

/// <summary>Gives every control in a window its click, and every dialog its sounds of opening and closing.</summary>
public sealed class InterfaceSounds : IDisposable
{
    private readonly IAudioService _audio;
    private readonly PlayerInput _input;
    private readonly GuiFacade _windows;
    private readonly HashSet<IProgressWindowData> _openDialogs = [];

    public InterfaceSounds(IAudioService audio, PlayerInput input, GuiFacade windows)
    {
        _audio = audio;
        _input = input;
        _windows = windows;
        input.ControlClicked += OnControlClicked;
        windows.ShowWindow += OnWindowShown;
        windows.HideWindow += OnWindowHidden;
    }

    public void Dispose()
    {
        _input.ControlClicked -= OnControlClicked;
        _windows.ShowWindow -= OnWindowShown;
        _windows.HideWindow -= OnWindowHidden;
    }

    // The stage's HUD is no window; it has sounds of its own.
    private void OnControlClicked(ClickControl control)
    {
        if (control.Object.GetInParents<IGuiView>() != null)
        {
            _audio.Play(control is Toggle ? "tab" : "click");
        }
    }

    private void OnWindowShown(IProgressWindowData window)
    {
        // Add returns false for a dialog already in the set, so showing it again before it is
        // hidden plays nothing.
        if (window.GetContext<BaseWindowContext>()?.SortWindowType == SortWindowType.Screen && _openDialogs.Add(window))
        {
            _audio.Play("window_open");
        }
    }

    private void OnWindowHidden(IProgressWindowData window)
    {
        // Windows of another sort were not added when shown, so they close without a sound.
        if (_openDialogs.Remove(window))
        {
            _audio.Play("window_close");
        }
    }
}
