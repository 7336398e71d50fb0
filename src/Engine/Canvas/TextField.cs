/*
 * Edits one line of text that the player types, selects with pointer or keys, and copies or
 * pastes. Typing, pasting, cutting and deleting pass through Type, which replaces the selected
 * range and hands the result to Set; caret movements pass through MoveTo. Both end in ShowText,
 * which copies the state to the label, restarts the blinking and scrolls the caret into view. The
 * nested Caret graphic sits on the label's object and reads the field's state whenever it draws.
 */
using System.Numerics;
using Engine.Input;
using Engine.Templates;
using SkiaSharp;

namespace Engine.Canvas;

/// <summary>Takes one line of text from the keyboard, in any language, with selection and clipboard.</summary>
public sealed class TextField : Selectable, IDrag, IKeyHandler
{
    private const float BlinkSeconds = 0.53f;

    private static readonly SKColor SelectionColor = new(0xF6, 0xB0, 0x4A, 0x70);

    private string _text = "";
    /// <summary>
    /// Text still being composed by an input method. It is shown at the caret but isn't part of
    /// _text until it arrives as typed text.
    /// </summary>
    private string _composed = "";
    /// <summary>
    /// The fixed end of the selection, while _caret is the moving one; equal values mean that
    /// nothing is selected. Either may be the larger, but both must stay within 0 and _text.Length,
    /// because they are used to slice and insert.
    /// </summary>
    private int _anchor;
    private int _caret;
    /// <summary>
    /// The real time of the last change, from which the caret's blinking is counted.
    /// </summary>
    private double _shownSince;

    /// <summary>Raised with the new text whenever the player or code changes it.</summary>
    public TemplateEvent<string> Changed { get; } = new();

    /// <summary>Shows the text.</summary>
    public TextLabel? Label { get; set; }

    /// <summary>Shown while the field is empty.</summary>
    public TextLabel? Placeholder { get; set; }

    /// <summary>The maximum number of characters; 0 for no limit.</summary>
    public int Limit { get; set; }

    public string Text
    {
        get => _text;
        set => Set(value ?? "", (value ?? "").Length);
    }

    private int Start => Math.Min(_anchor, _caret);

    private int End => Math.Max(_anchor, _caret);

    private string Selected => _text[Start..End];

    /// <summary>Sets the text without raising the change event.</summary>
    public void SetWithoutNotify(string text)
    {
        _text = text;
        // Moves both ends before ShowText, which inserts at _caret and would throw if an old caret
        // lay beyond a shorter text.
        _anchor = _caret = text.Length;
        ShowText();
    }

    void IDrag.OnDrag(PointerData pointer) => MoveTo(CharacterAt(pointer), keepsAnchor: true);

    bool IKeyHandler.OnKey(InputEvent next)
    {
        if (!IsUsable)
        {
            return false;
        }

        switch (next)
        {
            case TextTyped typed:
                // The typed text takes the place of the composition, so keeping that would show
                // both.
                _composed = "";
                Type(typed.Text);
                return true;
            case TextComposed composed:
                _composed = composed.Text;
                ShowText();
                return true;
            case KeyPressed key:
                return OnKey(key.Key, key.Modifiers);
            default:
                return false;
        }
    }

    protected internal override void OnCreated()
    {
        base.OnCreated();
        if (Label is { } label)
        {
            label.HasTags = false;
            label.Wraps = false;
            // Placed on the label's own object so that it draws in the coordinates that CaretAt
            // returns.
            label.Object.Add(new Caret(this) { IsRaycastTarget = false });
        }

        // A text set before the label and object existed was only stored, so it is shown now.
        ShowText();
    }

    protected override void OnPressed(PointerData pointer)
    {
        if (Label == null)
        {
            return;
        }

        var character = CharacterAt(pointer);
        // Two clicks select a word, more select everything. In "one two", a double click at 5
        // gives 4 and 7, which is "two".
        if (pointer.Clicks == 2)
        {
            (_anchor, _caret) = (WordEnd(character, -1), WordEnd(character, 1));
            ShowText();
        }
        else if (pointer.Clicks > 2)
        {
            (_anchor, _caret) = (0, _text.Length);
            ShowText();
        }
        else
        {
            MoveTo(character, Object.Loop.Input.IsDown(Key.Shift));
        }
    }

    protected override void OnFocused(bool isFocused)
    {
        var desktop = Object.Loop.Input.Desktop;
        if (isFocused)
        {
            // Both corners are converted, so that the width and height are in screen units too.
            var (corner, end) = (UiCanvas.ToScreen(Rect, new Vector2(Rect.Box.Min.X, Rect.Box.Max.Y)), UiCanvas.ToScreen(Rect, new Vector2(Rect.Box.Max.X, Rect.Box.Min.Y)));
            desktop.StartTyping(corner.X, corner.Y, end.X - corner.X, end.Y - corner.Y);
        }
        else
        {
            _composed = "";
            _anchor = _caret;
            desktop.StopTyping();
        }

        ShowText();
    }

    private bool OnKey(Key key, KeyModifiers modifiers)
    {
        var isShifted = modifiers.HasFlag(KeyModifiers.Shift);
        // Control, or Command on macOS.
        if ((modifiers & (KeyModifiers.Control | KeyModifiers.Super)) != 0 && OnCommand(key))
        {
            return true;
        }

        var byWord = (modifiers & (KeyModifiers.Control | KeyModifiers.Alt)) != 0;
        switch (key)
        {
            case Key.Left:
                // Without Shift, an arrow first collapses a selection to its end on that side:
                // with 1 to 4 selected, Left goes to 1 and Right to 4.
                MoveTo(_anchor != _caret && !isShifted ? Start : byWord ? WordEnd(_caret, -1) : Step(-1), isShifted);
                return true;
            case Key.Right:
                MoveTo(_anchor != _caret && !isShifted ? End : byWord ? WordEnd(_caret, 1) : Step(1), isShifted);
                return true;
            case Key.Home:
                MoveTo(0, isShifted);
                return true;
            case Key.End:
                MoveTo(_text.Length, isShifted);
                return true;
            case Key.Backspace:
                Delete(byWord ? WordEnd(_caret, -1) : Step(-1));
                return true;
            case Key.Delete:
                Delete(byWord ? WordEnd(_caret, 1) : Step(1));
                return true;
            // Without a composition, Escape falls to the default case and is left to others.
            case Key.Escape when _composed.Length > 0:
                return true;
            default:
                // Letters arrive as typed text; consume their key events so they do not also trigger game shortcuts.
                return key is not (Key.Escape or Key.Tab or Key.Up or Key.Down) and not (>= Key.F1 and <= Key.F12);
        }
    }

    private bool OnCommand(Key key)
    {
        var desktop = Object.Loop.Input.Desktop;
        switch (key)
        {
            case Key.A:
                (_anchor, _caret) = (0, _text.Length);
                ShowText();
                return true;
            case Key.C or Key.X when _anchor != _caret:
                // Copied before Type removes the selection that Selected reads.
                desktop.Clipboard = Selected;
                if (key == Key.X)
                {
                    Type("");
                }

                return true;
            case Key.V:
                Type(desktop.Clipboard);
                return true;
            default:
                return false;
        }
    }

    // Replaces what is selected.
    private void Type(string text)
    {
        // Drops control characters such as line breaks, which pasted text can contain, to keep a
        // single line.
        text = string.Concat(text.Where(letter => !char.IsControl(letter)));
        // The length that remains once the selection is gone. With a limit of 5 and "cd" selected
        // in "abcd", 2 remain, so "wxyz" is cut to "wxy" and gives "abwxy".
        var rest = _text.Length - (End - Start);
        if (Limit > 0 && rest + text.Length > Limit)
        {
            var room = Math.Max(0, Limit - rest);
            // Do not split a surrogate pair.
            text = text[..(room > 0 && char.IsHighSurrogate(text[room - 1]) ? room - 1 : room)];
        }

        Set(_text[..Start] + text + _text[End..], Start + text.Length);
    }

    private void Delete(int to)
    {
        if (_anchor == _caret)
        {
            // Selects from the caret to the target, so that typing nothing removes it. An existing
            // selection is removed instead and the target ignored. At either end of the text the
            // range can be empty, and nothing changes.
            _anchor = to;
        }

        Type("");
    }

    private void Set(string text, int caret)
    {
        // Compared before the text is overwritten. The event comes last, so its handlers find
        // text, caret and label up to date.
        var isNew = text != _text;
        _text = text;
        _anchor = _caret = caret;
        ShowText();
        if (isNew)
        {
            Changed.Invoke(text);
        }
    }

    private void MoveTo(int character, bool keepsAnchor)
    {
        _caret = character;
        _anchor = keepsAnchor ? _anchor : character;
        ShowText();
    }

    /// <summary>
    /// The label may also hold composed characters, so its index can exceed the text's length.
    /// </summary>
    private int CharacterAt(PointerData pointer) => Math.Min(_text.Length, Label?.CharacterAt(pointer.Position) ?? 0);

    private int Step(int way)
    {
        var next = Math.Clamp(_caret + way, 0, _text.Length);
        // Steps over the second half of a surrogate pair, so the caret never stops inside one:
        // with a pair at 1 and 2, a step right from 1 lands on 3.
        return next > 0 && next < _text.Length && char.IsLowSurrogate(_text[next]) ? next + way : next;
    }

    /// <summary>
    /// Skips separators, then letters and digits, in the given direction. In "one two", going left
    /// from 4 passes the space and stops at 0.
    /// </summary>
    private int WordEnd(int from, int way)
    {
        var at = from;
        while (IsIn(at) && !char.IsLetterOrDigit(Next(at)))
        {
            at += way;
        }

        while (IsIn(at) && char.IsLetterOrDigit(Next(at)))
        {
            at += way;
        }

        return at;

        bool IsIn(int place) => way > 0 ? place < _text.Length : place > 0;
        char Next(int place) => _text[way > 0 ? place : place - 1];
    }

    private void ShowText()
    {
        if (Label == null || Object == null)
        {
            return;
        }

        Label.Text = _text.Insert(_caret, _composed);
        Placeholder?.Object.SetActive(Label.Text.Length == 0);
        _shownSince = Object.Loop.Time.RealSeconds;
        ScrollToCaret();
    }

    // A text longer than its field slides so that the caret stays in view.
    private void ScrollToCaret()
    {
        if (Label!.Rect.ParentRect is not { } window)
        {
            return;
        }

        // Widening can move the left edge, depending on the pivot, so the offset is read only
        // afterwards.
        Label.Rect.Width = Math.Max(window.Width, Label.PreferredWidth + 4);
        var (left, caret) = (Label.Rect.OffsetMin.X, Label.CaretAt(_caret).X);
        // Keeps the current offset unless the caret would leave the window, and never opens a gap
        // at the left. In a window 200 wide, a caret at 300 moves the offset from 0 to -104; going
        // back to 50 then makes it -50.
        var shift = Math.Min(0, Math.Max(-caret, Math.Min(left, window.Width - caret - 4)));
        Label.Rect.AnchoredPosition += new Vector2(shift - left, 0);
    }

    /// <summary>Draws the selection and the caret under the text's own place.</summary>
    private sealed class Caret(TextField field) : Graphic
    {
        protected internal override void Draw(SKCanvas canvas, SKSize size)
        {
            if (!field.IsFocused || field.Label is not { } label)
            {
                return;
            }

            var height = label.FontSize * label.LineHeight;
            using var paint = new SKPaint { Color = SelectionColor };
            for (var i = field.Start; i < field.End; i++)
            {
                var (from, to) = (label.CaretAt(i), label.CaretAt(i + 1));
                canvas.DrawRect(from.X, from.Y, to.X - from.X, height, paint);
            }

            var seconds = Object.Loop.Time.RealSeconds - field._shownSince;
            // Visible in even intervals: from 0 to 0.53 seconds, hidden until 1.06, and so on.
            if ((int)(seconds / BlinkSeconds) % 2 == 0)
            {
                // Behind the composed text, which the label shows from _caret on.
                var place = label.CaretAt(field._caret + field._composed.Length);
                paint.Color = label.Color;
                canvas.DrawRect(place.X, place.Y + (height * 0.1f), 2, height * 0.8f, paint);
            }
        }
    }
}
