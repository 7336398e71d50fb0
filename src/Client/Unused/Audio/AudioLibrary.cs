using Core.Audio;

namespace Client.Services;

/// <summary>The fixed sounds for an <see cref="AudioController"/>. Their paths are listed in <c>storages.json</c>.</summary>
public static class AudioLibrary
{
    public static AudioElement SceneLoading { get; } = new(AudioElementType.Sound, AudioPriority.Normal, "Audio/sound_scene_loading");

    public static AudioElement JingleEndBattleWin { get; } = new(AudioElementType.Music, AudioPriority.High, "Audio/jingle_win");

    public static AudioElement Lobby { get; } = new(AudioElementType.Music, AudioPriority.High, "Audio/jingle_win");
}
