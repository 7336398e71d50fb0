using Client.Framework.App;
using Client.Framework.Windows;
using Client.Services;
using Client.Startup;
using Engine.Loop;
using RiziVuder.Logic;

namespace Client.Screens.Meta;

/// <summary>The music and sound switches, and the way to support.</summary>
public sealed class SettingsModel : BaseWindowModel<SettingsModel>
{
    private IClientLogicContext _context = null!;
    private SlackMessenger _slack = null!;
    private GameLoop _loop = null!;
    private string _supportAddress = "";

    /// <summary>As it was when the dialog opened.</summary>
    public bool MusicOff { get; private set; }

    /// <inheritdoc cref="MusicOff"/>
    public bool SoundOff { get; private set; }

    public bool HasSupport => _supportAddress != "";

    [Inject]
    public void Init(IClientLogicContext context, SlackMessenger slack, GameLoop loop, CommonSettings settings)
    {
        _context = context;
        _slack = slack;
        _loop = loop;
        _supportAddress = settings.SupportMail;
        MusicOff = context.State.SettingsState.MusicOff.Value;
        SoundOff = context.State.SettingsState.SoundOff.Value;
    }

    public void SetMusicOff(bool off) => _context.Commands.SetSettingsMusicOff(off);

    public void SetSoundOff(bool off) => _context.Commands.SetSettingsSoundOff(off);

    /// <summary>Opens a mail to support and uploads the log, so that both arrive together.</summary>
    public void Send()
    {
        var playerId = Uri.EscapeDataString(_loop.Preferences.GetText("id"));
        _loop.Input.Desktop.OpenLink($"mailto:{_supportAddress}?subject=Issue%20from%20user%20ID%20{playerId}");
        _slack.SendLogs("support");
    }
}
