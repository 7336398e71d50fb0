using Engine.Loop;
using RiziVuder.Data;

namespace Client.Story;

/// <summary>Plays one kind of cut-scene frame.</summary>
public interface ICutSceneExecutor<in TFrame>
{
    CutSceneType Type { get; }

    /// <summary>Returns a coroutine that ends when the frame is done.</summary>
    IEnumerator<Wait?> Play(TFrame frame);
}
