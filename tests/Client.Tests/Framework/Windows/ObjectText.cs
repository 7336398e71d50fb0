/*
 * Turns a scene object into lines of text by walking its tree depth first and reading the fields
 * of its components by reflection. FieldsOf finds the fields, TextOf writes a value and PathOf
 * names an object by its place under the root. References to objects are written as such paths, so
 * two separate copies give equal lines if they point to matching places.
 */
using System.Collections;
using System.Reflection;
using Client.Startup;
using Engine.Objects;

namespace Client.Tests.Framework.Windows;

/// <summary>Writes down an object with everything below it, to compare two copies: a line for each field of each component.</summary>
internal static class ObjectText
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    /// <summary>
    /// Limits how far TextOf follows lists and records inside each other, which also ends a walk
    /// through records that refer to one another.
    /// </summary>
    private const int Depth = 2;

    public static IEnumerable<string> Of(SceneObject root) => Of(root, root);

    private static IEnumerable<string> Of(SceneObject one, SceneObject root) =>
    [
        $"{PathOf(one, root)}: {one.IsActive} {one.Tag}",
        .. one.Components.Cast<object>().Prepend(one.Transform).SelectMany(part => FieldsOf(part.GetType())
            .Select(field => $"{PathOf(one, root)}: {part.GetType().Name}.{field.Name} = {TextOf(field.GetValue(part), root, Depth)}")),
        .. one.Children.SelectMany(child => Of(child, root)),
    ];

    /// <summary>
    /// Reflection doesn't return the private fields of a base class, so each level is asked for its
    /// own. The climb stops before Component and object, whose fields are left out.
    /// </summary>
    private static IEnumerable<FieldInfo> FieldsOf(Type? type) =>
        type == null || type == typeof(object) || type == typeof(Component) ? [] : type.GetFields(Own).Concat(FieldsOf(type.BaseType));

    /// <summary>
    /// The order of the cases matters. Scene objects come first, so they are written as paths and
    /// not searched, and strings come before IEnumerable, or they would be split into characters.
    /// At depth 0 a list or record gives only its type name.
    /// </summary>
    private static string TextOf(object? value, SceneObject root, int depth) => value switch
    {
        SceneObject one => PathOf(one, root),
        Transform one => PathOf(one.Object, root),
        Component one => $"{PathOf(one.Object, root)} {one.GetType().Name}",
        string or null => $"{value}",
        IEnumerable all when depth > 0 => $"[{string.Join(", ", all.Cast<object?>().Select(one => TextOf(one, root, depth - 1)))}]",
        ValueType => $"{value}",
        // The records that a template fills.
        _ when depth > 0 && value.GetType().Assembly == typeof(Game).Assembly =>
            $"({string.Join(", ", FieldsOf(value.GetType()).Select(field => TextOf(field.GetValue(value), root, depth - 1)))})",
        _ => value.GetType().Name,
    };

    /// <summary>
    /// The sibling index keeps children of the same name apart, as in "card/0-star" and
    /// "card/1-star".
    /// </summary>
    private static string PathOf(SceneObject one, SceneObject root) =>
        one == root || one.Parent == null ? one.Name : $"{PathOf(one.Parent, root)}/{one.SiblingIndex}-{one.Name}";
}
