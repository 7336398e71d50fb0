using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>The view of the settings. Each change is sent immediately; closing undoes nothing.</summary>
public sealed class SettingsDialog : BaseWindow<SettingsModel>
{
    private readonly Toggle _sound = null!;
    private readonly Toggle _music = null!;
    private readonly StateTransitionContainer _soundState = null!;
    private readonly StateTransitionContainer _musicState = null!;
    private readonly Button _send = null!;

    /// <summary>Hidden if the settings name no support address.</summary>
    private readonly SceneObject _support = null!;
    private SettingsModel _model = null!;

    // Wired once, as the view is reused for later openings.
    protected override void OnCreated()
    {
        _send.Click.Add(() => _model.Send());
        _sound.Changed.Add(isOn =>
        {
            Show(_sound, _soundState, isOff: !isOn);
            _model.SetSoundOff(!isOn);
        });
        _music.Changed.Add(isOn =>
        {
            Show(_music, _musicState, isOff: !isOn);
            _model.SetMusicOff(!isOn);
        });
    }

    protected override void OnIniting(SettingsModel model)
    {
        _model = model;
        _support.SetActive(model.HasSupport);
        Show(_sound, _soundState, model.SoundOff);
        Show(_music, _musicState, model.MusicOff);
    }

    private static void Show(Toggle toggle, StateTransitionContainer state, bool isOff)
    {
        toggle.SetWithoutNotify(!isOff);
        // The state named "Enable" marks a muted channel.
        state.SetState(isOff ? "Enable" : "Disable");
    }
}
