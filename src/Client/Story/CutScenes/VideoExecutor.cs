using Client.Framework.Windows;
using Client.Services;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Story;

/// <summary>Plays a film.</summary>
public sealed class VideoExecutor(IVideoService service) : ICutSceneExecutor<ICutSceneMove>
{
    public CutSceneType Type => CutSceneType.Video;

    public IEnumerator<Wait?> Play(ICutSceneMove frame)
    {
        yield return GuiProgressData.WaitForCallback(done => service.PlayVideo(frame.OrvanId ?? "", done));
    }
}
