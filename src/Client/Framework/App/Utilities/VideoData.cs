namespace Systems.Systems.Video;

/// <summary>The location of a video shipped with the game.</summary>
public sealed class VideoData(string contentFolder, string id)
{
    public string Url { get; } = Path.Combine(contentFolder, "Video", id + ".mp4");
}
