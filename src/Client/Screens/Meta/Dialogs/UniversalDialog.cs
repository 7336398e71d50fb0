/*
 * Shows the title and message of the model as labels and passes the player's choice back to it.
 * Both buttons end in the same method, which reports first and closes afterwards.
 */
using Client.Framework.Widgets;
using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The view of a yes-or-no question.</summary>
public sealed class UniversalDialog : BaseWindow<UniversalDialogModel>
{
    private readonly LogicTextComponent _title = null!;
    private readonly LogicTextComponent _text = null!;
    private UniversalDialogModel _model = null!;

    public void Yes() => Answer(true);

    public void No() => Answer(false);

    protected override void OnIniting(UniversalDialogModel model)
    {
        _model = model;
        _title.SetLabel(model.Title);
        _text.SetLabel(model.Message);
    }

    private void Answer(bool result)
    {
        // The callback runs before this window is told to close.
        _model.Callback(result);
        Close();
    }
}
