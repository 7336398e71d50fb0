using Client.Framework.Windows;
using Systems.Systems.Video;

namespace Client.Story;

/// <summary>What the video window reads.</summary>
public interface IVideoScreenModel
{
    string Url { get; }

    float VideoAspect { get; }

    float VideoVolume { get; }

    void EndCallback();
}

/// <summary>A window that plays one film. It has no row in the path table: cut scenes use the video service instead.</summary>
public sealed class VideoModel : BaseWindowModel<VideoModel>, IVideoScreenModel
{
    public string Url { get; private set; } = "";

    public float VideoAspect => 16f / 9;

    public float VideoVolume => 1;

    public void Init(VideoData data) => Url = data.Url;

    public void EndCallback() => Close();
}
