/*
 * Builds one text label per value under a container. Each public Add method for values passes
 * AddLine a bind delegate; AddLine creates the label and gives bind a show delegate that writes
 * the text. Reactive lines also put their subscription into one shared list, which Clear and
 * destruction release. Button and toggle are wired once in OnCreated and look up the callback
 * fields at each event, so callbacks can be set or replaced later.
 */
using Base;
using Engine.Assets;
using Engine.Canvas;
using Engine.Objects;
using Engine.Text;
using SkiaSharp;
using Systems.Common;

namespace Client.DevTools;

/// <summary>Lists named values as lines of text and keeps them up to date, with an optional button, toggle and icon.</summary>
public class DebugItemView : Component
{
    private readonly SceneObject _container = null!;
    private readonly Font? _font = null;
    private readonly int _fontSize = 20;
    private readonly Image? _icon = null;
    private readonly Button? _button = null;
    private readonly Toggle? _toggle = null;
    /// <summary>
    /// A title in this list gets neither a label nor a subscription, since AddLine then skips bind
    /// too.
    /// </summary>
    private readonly List<string> _ignoreValues = [];
    private readonly DisposableList _dispose = [];
    private Action? _buttonCallback;
    private Action<bool>? _toggleCallback;

    public DebugItemView AddValue(string title, object? value) => AddLine(title, show => show(value));

    /// <summary>
    /// Nothing is read here, so the text is first written when the subscription first calls back.
    /// </summary>
    public DebugItemView AddReactiveValue<TValue>(string title, IObservableValue<TValue> property) =>
        AddLine(title, show => _dispose.Add(property.Subscribe(value => show(value))));

    /// <summary>
    /// A missing key reads as null and leaves only the title, until a change to the map brings the
    /// key in.
    /// </summary>
    public DebugItemView AddReactiveValue<TKey, TValue>(string title, IObservableDictionary<TKey, TValue> map, TKey key)
        where TKey : notnull => AddFollowing(title, map.Changes, () => map.TryGetValue(key, out var value) ? value : null);

    /// <summary>
    /// An index at or past the end reads as null, so a line may be added before the list has grown
    /// that far.
    /// </summary>
    public DebugItemView AddReactiveValue<TValue>(string title, IObservableList<TValue> list, int index) =>
        AddFollowing(title, list.Changes, () => index < list.Count ? list[index] : null);

    /// <summary>Shows whether every bit of the value is set in <paramref name="equipmentSlot"/>.</summary>
    public DebugItemView AddReactiveValueFlag(string title, IObservableValue<int> dataEquipment, int equipmentSlot) =>
        AddLine(title, show => _dispose.Add(dataEquipment.Subscribe(bits => show((equipmentSlot & bits) == bits))));

    public DebugItemView AddButtonCallback(Action callback)
    {
        _buttonCallback = callback;
        return this;
    }

    public DebugItemView AddToggleCallback(Action<bool> callback, bool startValue)
    {
        // The start value is set before the new callback is stored, so a change raised by this
        // assignment does not reach that callback.
        _toggle?.IsOn = startValue;
        _toggleCallback = callback;
        return this;
    }

    public DebugItemView SetIcon(Picture? icon)
    {
        _icon?.Picture = icon;
        return this;
    }

    public void Clear()
    {
        // Takes the labels found under the container, hidden ones included, and not just those
        // that AddLine made.
        _container.GetAllInChildren<TextLabel>(includeInactive: true).ForEach(label => label.Object.Destroy());
        // Without this, the subscriptions would go on writing to destroyed labels.
        _dispose.Dispose();
    }

    protected override void OnCreated()
    {
        _toggle?.Changed.Add(isOn => _toggleCallback?.Invoke(isOn));
        _button?.Click.Add(() => _buttonCallback?.Invoke());
    }

    protected override void OnDestroyed() => _dispose.Dispose();

    private DebugItemView AddFollowing<TChange>(string title, IObservable<TChange> changes, Func<object?> read) => AddLine(title, show =>
    {
        // Shows the present value first, because changes report only what happens later. The
        // change itself is ignored and the value is read afresh.
        show(read());
        _dispose.Add(changes.Subscribe(_ => show(read())));
    });

    // The container's layout group sizes the lines.
    private DebugItemView AddLine(string title, Action<Action<object?>> bind)
    {
        if (!_ignoreValues.Contains(title))
        {
            var label = new SceneObject(title, _container, new RectTransform())
                .Add(new TextLabel { Font = _font, FontSize = _fontSize, Color = SKColors.Black, Wraps = false, HasTags = false });
            // Runs last because bind may call show at once and needs the label. Title "HP" with
            // value 5 gives "HP 5".
            bind(value => label.Text = $"{title} {value}");
        }

        return this;
    }
}
