using Engine.Loop;
using Engine.Sound;

namespace Client.Services;

/// <summary>
/// Applies the player's music and sound switches to the mixer. They are mirrored in the preferences, because the loading picture
/// plays its music before the player's state has been read.
/// </summary>
public static class SoundSwitches
{
    private const string MusicOffKey = "music_off";
    private const string SoundOffKey = "sound_off";
    private const string MusicVolume = "MusicVolume";
    private const string SoundVolume = "SoundVolume";
    private const string EffectsVolume = "SFXVolume";

    /// <summary>Applies the stored switches.</summary>
    public static void Restore(GameLoop loop)
    {
        SetVolume(loop, MusicVolume, loop.Preferences.GetNumber(MusicOffKey) != 0);
        SetVolume(loop, SoundVolume, loop.Preferences.GetNumber(SoundOffKey) != 0);
        SetVolume(loop, EffectsVolume, loop.Preferences.GetNumber(SoundOffKey) != 0);
    }

    /// <summary>Silences the game, except for its interface, until the switches are restored. A film has its own music and ambience.</summary>
    public static void SilenceForFilm(GameLoop loop)
    {
        SetVolume(loop, MusicVolume, isOff: true);
        SetVolume(loop, EffectsVolume, isOff: true);
    }

    public static void SetMusicOff(GameLoop loop, bool isOff) => Store(loop, MusicOffKey, isOff);

    public static void SetSoundOff(GameLoop loop, bool isOff) => Store(loop, SoundOffKey, isOff);

    public static bool IsAnyOff(GameLoop loop) => Math.Min(loop.Sound.GetFloat(MusicVolume), loop.Sound.GetFloat(SoundVolume)) <= SoundMixer.Silent;

    private static void Store(GameLoop loop, string key, bool isOff)
    {
        loop.Preferences.SetNumber(key, isOff ? 1 : 0);
        Restore(loop);
    }

    private static void SetVolume(GameLoop loop, string parameter, bool isOff) => loop.Sound.SetFloat(parameter, isOff ? SoundMixer.Silent : 0);
}
