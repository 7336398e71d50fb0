using Engine.Loop;
using Systems.Contracts;

namespace Client.Framework.Windows;

/// <summary>Runs the shows and hides of one window strictly one after the other.</summary>
internal sealed class WindowChanges(ICoroutineProvider provider)
{
    /// <summary>The token of the change that was requested last.</summary>
    public GuiProgressData Last { get; private set; } = GuiProgressData.Finished;

    /// <summary>Starts the change immediately unless another is running. The change must finish the token it gets.</summary>
    public GuiProgressData Enqueue(Action<GuiProgressData> change)
    {
        var previous = Last;
        var token = Last = new GuiProgressData();
        if (previous.KeepWaiting)
        {
            provider.StartCoruntine(StartLater());
        }
        else
        {
            change(token);
        }

        return token;

        IEnumerator<Wait?> StartLater()
        {
            yield return Wait.For(previous);
            change(token);
        }
    }
}
