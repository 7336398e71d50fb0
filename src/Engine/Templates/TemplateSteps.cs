using System.Collections;
using Engine.Objects;

namespace Engine.Templates;

/// <summary>
/// Carries out what a template's elements and attributes say, and can remember it as a list of steps. Repeating the steps makes another
/// copy without reading a text or looking up a member.
/// </summary>
/// <remarks>Each copy has parts of its own, so a step knows its parts by their numbers.</remarks>
internal sealed class TemplateSteps
{
    private readonly List<Action<object?[]>> _steps = [];
    private readonly Dictionary<object, int> _numbers = new(ReferenceEqualityComparer.Instance);
    private bool _isRecording;

    /// <param name="parent">The object under which the copy is built; part 0.</param>
    public TemplateSteps(SceneObject? parent, bool isRecording)
    {
        _isRecording = isRecording;
        _numbers[parent ?? new object()] = 0;
    }

    /// <summary>Ends the recording of something that each copy must read anew.</summary>
    public void StopRecording() => _isRecording = false;

    /// <summary>Whether something belongs to this copy. Known only while it is being recorded.</summary>
    public bool IsPart(object one) => _numbers.ContainsKey(one);

    /// <summary>Makes a part, usually of another one.</summary>
    /// <param name="make">Gets everything that belongs to this copy as its argument.</param>
    public TPart Make<TOwner, TPart>(TOwner owner, Func<TOwner, TPart> make)
        where TOwner : class?
        where TPart : class
    {
        var part = make(owner);
        if (_isRecording)
        {
            // Only the root can have no owner; the next copy's root may have one.
            _steps.Add(Making(owner == null ? new Source(0, IsTransform: false, null) : Find(owner), make, _numbers.Count));
            _numbers[part] = _numbers.Count;
        }

        return part;
    }

    /// <inheritdoc cref="Make" path="/param"/>
    public void Do<T>(T part, Action<T> act)
        where T : class
    {
        act(part);
        if (_isRecording)
        {
            _steps.Add(Doing(Find(part), act));
        }
    }

    /// <param name="other">May also be something outside the template.</param>
    public void Do<TPart, TOther>(TPart part, TOther other, Action<TPart, TOther> act)
        where TPart : class
        where TOther : class
    {
        act(part, other);
        if (_isRecording)
        {
            _steps.Add(Doing(Find(part), Find(other), act));
        }
    }

    public void Set(object part, TemplateMember member, object? value)
    {
        member.Set(part, value);
        if (_isRecording)
        {
            _steps.Add(member.Item == null ? Setting(Find(part), member, Find(value)) : SettingList(Find(part), member, (IList)value!));
        }
    }

    /// <summary>Adds to a member that is a list.</summary>
    public void Add(object part, TemplateMember member, object? item)
    {
        member.Add(part, item);
        if (_isRecording)
        {
            _steps.Add(Adding(Find(part), member, Find(item)));
        }
    }

    /// <summary>Returns a function that makes another copy under a given parent, or null if the recording was stopped.</summary>
    public Func<SceneObject?, SceneObject>? Repeat() => _isRecording ? Repeat([.. _steps], _numbers.Count) : null;

    private static Func<SceneObject?, SceneObject> Repeat(Action<object?[]>[] steps, int count) => parent =>
    {
        var parts = new object?[count];
        parts[0] = parent;
        foreach (var step in steps)
        {
            step(parts);
        }

        return (SceneObject)parts[1]!;
    };

    private Source Find(object? value)
    {
        if (value != null && _numbers.TryGetValue(value, out var number))
        {
            return new Source(number, IsTransform: false, null);
        }

        return value is Transform { Object: { } owner } && _numbers.TryGetValue(owner, out number)
            ? new Source(number, IsTransform: true, null)
            : new Source(null, IsTransform: false, value);
    }

    // Every copy gets a list of its own, because code may change it.
    private Action<object?[]> SettingList(Source part, TemplateMember member, IList values)
    {
        Source[] items = [.. values.Cast<object?>().Select(Find)];
        return parts => member.Set(part.In(parts)!, TemplateMember.ToList(member.Type, member.Item!, Array.ConvertAll(items, item => item.In(parts))));
    }

    // The steps are made by static functions, so that they don't keep the first copy alive.
    private static Action<object?[]> Making<TOwner, TPart>(Source owner, Func<TOwner, TPart> make, int number)
        where TOwner : class? => parts => parts[number] = make((TOwner)owner.In(parts)!);

    private static Action<object?[]> Doing<T>(Source part, Action<T> act)
        where T : class => parts => act((T)part.In(parts)!);

    private static Action<object?[]> Doing<TPart, TOther>(Source part, Source other, Action<TPart, TOther> act)
        where TPart : class
        where TOther : class => parts => act((TPart)part.In(parts)!, (TOther)other.In(parts)!);

    private static Action<object?[]> Setting(Source part, TemplateMember member, Source value) =>
        parts => member.Set(part.In(parts)!, value.In(parts));

    private static Action<object?[]> Adding(Source part, TemplateMember member, Source item) =>
        parts => member.Add(part.In(parts)!, item.In(parts));

    /// <summary>Where a step finds something: among the parts of the copy, or a value that all copies share.</summary>
    private readonly record struct Source(int? Number, bool IsTransform, object? Shared)
    {
        public object? In(object?[] parts) => Number is not { } number ? Shared : IsTransform ? ((SceneObject)parts[number]!).Transform : parts[number];
    }
}
