/*
 * Stores the player's preferences directly in the settings state, and runs the impacts that the
 * design data attaches to windows and to the ticker. The preference commands are plain assignments
 * that write no LogicLog entry.
 */
using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>Commands for the player's settings and for window and ticker scripts.</summary>
[LogicElement(ElementType.Module)]
public sealed class SettingsModule(SettingsAccessor settings, ImpactController impact)
{
    public static SettingsModule CreateClient(SettingsAccessor settings, ScorersAccessor scorers, ImpactController impact) => new(settings, impact);

    [Command]
    public void ActivationWindow(string windowId)
    {
        // Takes the first window with this id, so a second one with the same id would never run.
        var window = settings.Settings.Windows.Values.FirstOrDefault(window => window.OrvanId == windowId);
        if (window == null)
        {
            // An unknown window is reported without an exception, and the command ends with no
            // impact run.
            Logger.Error($"no window for id = {windowId}", this);
            return;
        }

        impact.ExecuteImpact(window.Impact, impact.Empty, checkCondition: true);
    }

    /// <summary>Runs once a second, so it is not logged.</summary>
    [Command]
    public void ActivationTicker(int ticker)
    {
        impact.ExecuteImpact(settings.Settings.GameSettings!.Ticker, impact.Empty, checkCondition: true);
        // Both calls follow the impact so that they also cover what it wrote.
        Logger.SkipWriteChanges();
        Logger.Clear();
    }

    /// <summary>
    /// The flag is stored as off: true silences the music.
    /// </summary>
    [Command]
    public void SetSettingsMusicOff(bool value) => settings.State.MusicOff = value;

    [Command]
    public void SetSettingsSoundOff(bool value) => settings.State.SoundOff = value;

    [Command]
    public void SetLocale(string locale) => settings.State.Locale = locale;

    [Command]
    public void SetNotificationStatus(bool status) => settings.State.PushStatus = status;
}
