/*
 * Writes values into labels, images, stars and scene objects, and does nothing when the widget is
 * null. Overloads with a plain value write once. Overloads with an observable go through Follow,
 * which shows the current value, repeats the write on each change and puts the subscription into
 * the caller's list; the caller must dispose of that list when the view goes away.
 */
using Base;
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Engine.Assets;
using Engine.Canvas;
using Engine.Objects;
using Systems.ViewElements;

namespace Client.Models;

/// <summary>Setters that skip a widget which the template has left out.</summary>
public static class ItemViewUtility
{
    /// <summary>
    /// SetService must run before a picture is set by id. With a null image the lookup is not
    /// evaluated, so the service is not touched.
    /// </summary>
    private static IResourceService _resources = null!;

    public static void SetService(IResourceService resources) => _resources = resources;

    /// <summary>
    /// A null value shows as empty text, with or without a format.
    /// </summary>
    public static void SetValue(TextLabel? label, string? value, string? format = null) =>
        label?.Text = string.IsNullOrEmpty(format) ? value ?? "" : string.Format(format, value);

    /// <summary>
    /// The format "x{0}" turns 5 into "x5"; without a format the bare number is shown.
    /// </summary>
    public static void SetValue(TextLabel? label, int value, string? format = null) =>
        label?.Text = string.Format(string.IsNullOrEmpty(format) ? "{0}" : format, value);

    /// <summary>
    /// Null arguments become empty strings, so the later ones keep their positions.
    /// </summary>
    public static void SetValue(BaseLocaleElement? text, params object?[] args) => text?.SetArgs([.. args.Select(arg => arg ?? "")]);

    public static void SetValue(SceneObject? target, bool isActive) => target?.SetActive(isActive);

    public static void SetValue(Image? image, Picture? picture) => image?.Picture = picture;

    /// <param name="isNeed">Reports a missing picture.</param>
    public static void SetValue(Image? image, string? id, ResourceType type, bool isNeed = true) =>
        image?.Picture = _resources.GetSync<Picture>(ResourceUtility.BuildId(id, type), isNeed);

    public static void SetValue(TextLabel? label, IObservableValue<int> value, List<IDisposable> subscriptions, string? format = null) =>
        Follow(label, value, subscriptions, next => SetValue(label, next, format));

    public static void SetValue(TextLabel? label, IObservableValue<string?> value, List<IDisposable> subscriptions, string? format = null) =>
        Follow(label, value, subscriptions, next => SetValue(label, next, format));

    /// <summary>
    /// Follow subscribes only if stars is not null, which is what the callback relies on.
    /// </summary>
    public static void SetValue(SimpleStarsComponent? stars, IObservableValue<int> value, List<IDisposable> subscriptions) =>
        Follow(stars, value, subscriptions, next => stars!.SetData(next));

    public static void SetValue(SceneObject? target, IObservableValue<bool> isActive, List<IDisposable> subscriptions) =>
        Follow(target, isActive, subscriptions, next => SetValue(target, next));

    /// <summary>Shows later changes of one entry, not its current value. A removed entry shows 0.</summary>
    public static void SetValue(TextLabel? label, int key, IObservableDictionary<int, int> values, List<IDisposable> subscriptions, string? format = null) =>
        subscriptions.Add(values.Changes.Subscribe(change =>
        {
            // A reset concerns no single key, so it is skipped and the label keeps its last text.
            if (change.Kind != CollectionChangeKind.Reset && change.Key == key)
            {
                SetValue(label, change.Kind == CollectionChangeKind.Remove ? 0 : change.Value, format);
            }
        }));

    /// <summary>
    /// A missing widget creates no subscription, and the caller's list stays as it was.
    /// </summary>
    private static void Follow<T>(object? widget, IObservableValue<T> value, List<IDisposable> subscriptions, Action<T> show)
    {
        if (widget != null)
        {
            subscriptions.Add(value.Subscribe(show));
        }
    }
}
