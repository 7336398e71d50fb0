using Engine.Loop;

namespace Systems.Systems.Video;

/// <summary>Where a video that came with the game lies.</summary>
public sealed class VideoData(string id)
{
    public string Url { get; } = Path.Combine(GameLoop.Current.ContentFolder, "Video", id + ".mp4");
}
