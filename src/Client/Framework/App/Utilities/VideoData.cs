using Engine.Loop;

namespace Systems.Systems.Video;

/// <summary>The location of a video shipped with the game.</summary>
public sealed class VideoData(string id)
{
    public string Url { get; } = Path.Combine(GameLoop.Current.ContentFolder, "Video", id + ".mp4");
}
