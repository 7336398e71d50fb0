/*
 * Holds a question, its answer and an optional callback; Init prepares it, and UniversalDialog
 * reports the answer through Callback.
 */
using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>A question with the answers yes and no.</summary>
public sealed class UniversalDialogModel : BaseWindowModel<UniversalDialogModel>
{
    private Action<bool>? _callback;

    /// <summary>A text label.</summary>
    public string Title { get; private set; } = "";

    /// <summary>A text label.</summary>
    public string Message { get; private set; } = "";

    public bool Result { get; private set; }

    public void Init(string title, string message, Action<bool>? callback = null)
    {
        Title = title;
        Message = message;
        // Until an answer arrives, the result reads the same as a no.
        Result = false;
        _callback = callback;
    }

    public void Callback(bool result)
    {
        Result = result;
        // The result is stored first, so the callback can already read it here.
        _callback?.Invoke(result);
    }
}
