using Engine.Loop;

namespace Client.Framework.Windows;

/// <summary>The completion token of a window change or scenario: <c>yield return Wait.For(token)</c>.</summary>
public class GuiProgressData : IWaitToken
{
    public static GuiProgressData Finished { get; } = new() { KeepWaiting = false };

    public bool KeepWaiting { get; private set; } = true;

    /// <summary>Starts an operation that reports its end through a callback, and returns a wait for that end.</summary>
    public static Wait WaitForCallback(Action<Action> start)
    {
        var token = new GuiProgressData();
        start(token.Finish);
        return Wait.For(token);
    }

    public void Finish() => KeepWaiting = false;
}

public sealed class GuiProgressData<T>(T data) : GuiProgressData
{
    public T Data => data;
}
