namespace Client.Services;

/// <summary>Plays full-screen videos.</summary>
public interface IVideoService
{
    /// <summary>Invokes the callback exactly once: when the video ends or is skipped, or immediately if there is no such video.</summary>
    void PlayVideo(string id, Action callback);
}

/// <summary>What the video view is asked to play.</summary>
public interface IVideoPlaybackModel
{
    string Url { get; }

    float VideoAspect { get; }

    float VideoVolume { get; }
}
