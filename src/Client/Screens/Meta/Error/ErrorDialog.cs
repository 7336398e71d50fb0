using Client.Framework.Windows;
using Engine.Canvas;

namespace Client.Screens.Meta;

/// <summary>The view of the error dialog. It can open before the logic exists, so it holds plain labels only.</summary>
public sealed class ErrorDialog : BaseWindow<ErrorDialogModel>
{
    private const int LongestMessage = 200;

    private readonly TextLabel _text = null!;
    private readonly Button _support = null!;
    private ErrorDialogModel _model = null!;

    public void Click() => _model.Reload();

    protected override void OnCreated() => _support.Click.Add(() => _model.Support());

    protected override void OnIniting(ErrorDialogModel model)
    {
        _model = model;
        _text.Text = model.Message.Length > LongestMessage ? model.Message[..LongestMessage] + "…" : model.Message;
        _support.Object.SetActive(model.IsSupport && model.HasSupportMail);
    }
}
