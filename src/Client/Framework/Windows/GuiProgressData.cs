using Engine.Loop;

namespace Client.Framework.Windows;

/// <summary>Waits for a window or a scenario. Whoever waits goes on in the first frame after <see cref="Finish"/>.</summary>
public class GuiProgressData : IWaitToken
{
    public bool KeepWaiting { get; private set; } = true;

    public void Finish() => KeepWaiting = false;
}

public sealed class GuiProgressData<T>(T data) : GuiProgressData
{
    public T Data => data;
}
