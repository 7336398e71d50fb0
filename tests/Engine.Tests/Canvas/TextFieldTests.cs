using Engine.Canvas;
using Engine.Input;

namespace Engine.Tests.Canvas;

public class TextFieldTests : IDisposable
{
    private const KeyModifiers Control = KeyModifiers.Control, Shift = KeyModifiers.Shift;

    private readonly CanvasStage _stage = new();
    private readonly Desk _desk = new();
    private readonly TextField _field;
    private readonly List<string> _changes = [];

    public TextFieldTests()
    {
        _stage.Loop.Input.Desktop = _desk;
        var shown = _stage.Show("""
            <area size="300 50">
              <Image/><TextField label="#text" placeholder="#hint" limit="24"/>
              <area><label id="hint" sample="Имя"/><label id="text" anchor="left" align="left" wraps="no" size="100 40"/></area>
            </area>
            """);
        _field = shown.Get<TextField>()!;
        _field.Changed.Add(_changes.Add);
    }

    [Fact]
    public void RussianIsTypedSelectedAndCopied()
    {
        _stage.Click(_field.Object);
        Assert.True(_desk.IsTyping);
        _stage.Send(new TextTyped("Ёж и "), new TextTyped("лиса"));
        Assert.Equal("Ёж и лиса", _field.Text);
        Assert.False(_field.Placeholder!.Object.IsActive);

        // Cut the last word and paste it at the front.
        _stage.Send(Key(Input.Key.Left, Control | Shift), Key(Input.Key.X, Control), Key(Input.Key.Home), Key(Input.Key.V, Control));
        Assert.Equal(("лисаЁж и ", "лиса"), (_field.Text, _desk.Clipboard));

        _stage.Send(Key(Input.Key.Right, Shift), Key(Input.Key.Right, Shift), new TextTyped("-"), Key(Input.Key.Backspace), Key(Input.Key.Delete));
        Assert.Equal("лисаи ", _field.Text);

        _stage.Send(Key(Input.Key.A, Control), new TextTyped("<b>\n\t123456789012345678901234"));
        Assert.Equal("<b>123456789012345678901", _field.Text);
        Assert.Equal(_field.Text, _field.Label!.Text);
        Assert.Equal(_field.Text, _changes[^1]);

        _stage.Loop.Input.Focus(null);
        Assert.False(_desk.IsTyping);
    }

    [Fact]
    public void ADoubleClickTakesAWholeWord()
    {
        _field.SetWithoutNotify("один два три");
        var label = _field.Label!;
        _stage.Loop.Advance(0.01);
        var place = UiCanvas.ToScreen(label.Rect, new(label.Rect.Box.Min.X + label.CaretAt(6).X, 0));

        _stage.Send(CanvasStage.Press(place, clicks: 2), CanvasStage.Release(place), new TextTyped("2"));

        Assert.Equal("один 2 три", _field.Text);
    }

    [Fact]
    public void InputMethodTextIsShownBeforeItIsCommitted()
    {
        _stage.Click(_field.Object);
        _stage.Send(new TextTyped("a"), new TextComposed("ни", 2));
        Assert.Equal(("a", "aни"), (_field.Text, _field.Label!.Text));

        _stage.Send(new TextComposed("", 0), new TextTyped("你"));
        Assert.Equal(("a你", "a你"), (_field.Text, _field.Label!.Text));
    }

    public void Dispose() => _stage.Dispose();

    private static KeyPressed Key(Key key, KeyModifiers modifiers = KeyModifiers.None) => new(key, modifiers);

    private sealed class Desk : IDesktop
    {
        public string Clipboard { get; set; } = "";

        public bool IsTyping { get; private set; }

        public void StartTyping(float left, float top, float width, float height) => IsTyping = width > 0;

        public void StopTyping() => IsTyping = false;

        public void OpenLink(string address)
        {
        }
    }
}
