using Base;
using Client.Framework.App;
using Client.Models;
using Engine.Canvas;
using Engine.Text;
using RiziVuder.Logic.Static;
using SkiaSharp;
using Systems.Common;
using Systems.ViewElements;

namespace Client.Framework.Widgets;

/// <summary>Drives a label with a text of the design data as its format string. Derived classes say where the texts come from.</summary>
public abstract class CommonTextComponent : BaseLocaleElement
{
    private const string PlainFormat = "{0}";

    /// <summary>Takes only the format and font of a text record, and leaves the shown text.</summary>
    private readonly bool _isOnlyStyles = false;

    private TextLabel? _text;
    private string? _label;
    private string? _format;
    private object?[]? _args;
    private IDisposable? _subscription;

    public override string text => TextLabel.Text;

    /// <summary>The driven label: the one on the same object unless the template names another.</summary>
    public TextLabel TextLabel => _text ??= Object.Get<TextLabel>() ?? throw new InvalidOperationException($"'{Object}' has no label");

    /// <summary>False until the source of the texts has been set.</summary>
    protected abstract bool HasTexts { get; }

    /// <summary>An empty label means no text record: the first argument is shown as it is.</summary>
    public override void SetLabel(string? label)
    {
        _label = label ?? "";
        if (_label.Length == 0)
        {
            _format = PlainFormat;
            TextLabel.Text = "";
            return;
        }

        if (!HasTexts || GetText(_label) is not { } record)
        {
            return;
        }

        _format = record.Text ?? "";
        if (!_isOnlyStyles)
        {
            TextLabel.Text = _format;
        }

        ApplyFont(record);
    }

    public override void SetArgs(params object?[] args)
    {
        _args = args;
        if (_format == null)
        {
            TextLabel.Text = args.FirstOrDefault()?.ToString() ?? "";
            return;
        }

        try
        {
            TextLabel.Text = string.Format(_format, args);
        }
        catch (FormatException exception)
        {
            ErrorUtility.SendError($"text '{_label}': {exception.Message}");
        }
    }

    public void SetNumberArgs(float number) => SetArgs(((int)number).ToUIString(postfix: true));

    /// <summary>Shows every value of the source, until the next call.</summary>
    public void SetData<T>(IObservable<T> source)
    {
        _subscription?.Dispose();
        _subscription = source.Subscribe(value => SetArgs(value));
    }

    public virtual void SetColor(SKColor? color) => TextLabel.Color = color ?? TextLabel.Color;

    protected abstract IUIText? GetText(string id);

    protected abstract Font? GetFont(string font);

    /// <summary>Looks up the label, then formats the last arguments again.</summary>
    protected void InitInternal()
    {
        var args = _args;
        SetLabel(_label ?? TextLabel.TextId);
        if (args != null)
        {
            SetArgs(args);
        }
    }

    protected override void OnDestroyed() => _subscription?.Dispose();

    private void ApplyFont(IUIText record)
    {
        if (string.IsNullOrEmpty(record.Font))
        {
            return;
        }

        ErrorHandler.ErrorPrefix = record.Label;
        TextLabel.Font = GetFont(record.Font) ?? TextLabel.Font;
        ErrorHandler.ErrorPrefix = null;
    }
}
