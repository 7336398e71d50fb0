/*
 * Passes each message straight to the subscribers and keeps none, so a message without a
 * subscriber is lost.
 */
using Client.Framework.Windows;

namespace Client.DevTools;

public sealed class DebugMessageModel : BaseWindowModel<DebugMessageModel>
{
    public event Action<string>? ShowMessage;

    public void AddMessage(string message) => ShowMessage?.Invoke(message);
}
