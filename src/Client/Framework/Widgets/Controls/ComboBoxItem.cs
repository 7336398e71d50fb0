/*
 * Defines the entries and rows of a drop-down selector; a row shows its entry's name and hands the
 * whole entry back when clicked.
 */
using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>An entry of a drop-down selector.</summary>
public interface IComboItem
{
    int Id { get; }

    string Name { get; }
}

public sealed record ComboItem(int Id, string Name) : IComboItem;

/// <summary>A row of a drop-down selector.</summary>
public interface IComboViewItem
{
    void Init(IComboItem item, Action<IComboItem> callback);
}

public class ComboBoxItem : Component, IComboViewItem
{
    private readonly TextLabel _text = null!;
    private readonly Button _button = null!;

    public void Init(IComboItem item, Action<IComboItem> callback)
    {
        _text.Text = item.Name;
        // Drops the handler of an earlier Init; otherwise a refilled row would report its old
        // entry too.
        _button.Click.RemoveAll();
        _button.Click.Add(() => callback(item));
    }
}
