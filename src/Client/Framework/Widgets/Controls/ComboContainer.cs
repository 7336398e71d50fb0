/*
 * Builds a drop-down list from a row template. Refresh replaces the rows and closes the panel, the
 * select button toggles the panel, and a click on a row ends in Change, which shows the entry's
 * name and passes its id to the callback given to Init.
 */
using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;

namespace Client.Framework.Widgets;

/// <summary>A drop-down selector.</summary>
public abstract class ComboBoxContainer : Component
{
    /// <param name="callback">Gets the id of the chosen entry.</param>
    public abstract void Init(Action<int> callback);

    /// <param name="index">The position of the entry that is shown as chosen.</param>
    public abstract void Refresh(IReadOnlyList<IComboItem> comboItems, int index);
}

public class ComboContainer : ComboBoxContainer
{
    /// <summary>Carries an <see cref="IComboViewItem"/>.</summary>
    private readonly Template _sampleItem = null!;
    private readonly SceneObject _container = null!;

    /// <summary>The drop-down panel.</summary>
    private readonly SceneObject _viewTransform = null!;
    private readonly TextLabel _currentItemName = null!;
    private readonly Button _selectButton = null!;
    private readonly List<SceneObject> _rows = [];
    private Action<int>? _callback;

    public override void Init(Action<int> callback) => _callback = callback;

    public override void Refresh(IReadOnlyList<IComboItem> comboItems, int index)
    {
        // Rows are made anew for each list, so the previous ones must go first or both sets would
        // stay in the container.
        _rows.ForEach(row => row.Destroy());
        _rows.Clear();
        foreach (var entry in comboItems)
        {
            var row = _sampleItem.Create(_container);
            row.Get<IComboViewItem>()!.Init(entry, Change);
            _rows.Add(row);
        }

        // Too large an index falls back to the last entry: with 3 entries, 5 becomes 2. An empty
        // list gives at most -1, which finds nothing and leaves the label blank.
        _currentItemName.Text = comboItems.ElementAtOrDefault(Math.Min(index, comboItems.Count - 1))?.Name ?? "";
        _viewTransform.SetActive(false);
    }

    protected override void OnCreated() => _selectButton.Click.Add(() => _viewTransform.SetActive(!_viewTransform.IsActive));

    private void Change(IComboItem entry)
    {
        _viewTransform.SetActive(false);
        _currentItemName.Text = entry.Name;
        _callback?.Invoke(entry.Id);
    }
}
