/*
 * Turns the text of an event setting into handlers on that event. Bind splits the text at
 * semicolons; for each call, Find picks an owner and a method by reflection, TryRead converts the
 * written arguments, and Connect attaches a handler that ends in Call. A call that cannot be
 * resolved is reported and skipped, and the remaining ones are still bound.
 */
using System.Reflection;
using Engine.Objects;

namespace Engine.Templates;

/// <summary>Binds events to methods: <c>SelectStar(3)</c> of the nearest component upwards, <c>#tabs.PlayState(Money)</c> of another.</summary>
internal static class TemplateBinding
{
    /// <summary>
    /// DeclaredOnly limits a query to one class because Find climbs the base types itself. This
    /// also reaches private methods of base classes, which reflection omits from inherited members.
    /// </summary>
    private const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static void Bind(TemplateLibrary library, TemplateSteps steps, object target, TemplateMember member, TemplateSetting setting)
    {
        foreach (var call in setting.Value.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var (owner, method, words, fault) = Find(target, call, setting);
            object?[]? arguments = null;
            // When Find has failed, TryRead does not run, so the fault reported is the one from
            // Find.
            if (method == null || !TryRead(library, method, words, member.Type, out arguments, out fault))
            {
                library.Report(setting.Place, $"{setting.Name}: {fault}");
                continue;
            }

            if (!call.StartsWith('#') && !steps.IsPart(owner!))
            {
                // It stands above the template, where the next copy may find another one.
                steps.StopRecording();
            }

            // The event's holder and the owner come in as parameters, so the step is not tied to
            // the objects of this copy; the method and its constants are captured.
            steps.Do(target, owner!, (one, other) => Connect(member.Get(one)!, other, method, arguments));
        }
    }

    private static (object? Owner, MethodInfo? Method, string[]? Words, string Fault) Find(object target, string call, TemplateSetting setting)
    {
        var bracket = call.IndexOf('(');
        var name = bracket < 0 ? call : call[..bracket];
        // No bracket leaves words null, while empty brackets give an empty array: "Close" accepts
        // a method with at most one parameter, "Close()" only one without any.
        string[]? words = bracket < 0 ? null : call[(bracket + 1)..].TrimEnd(')').Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (!name.StartsWith('#'))
        {
            // The search begins on the target's own object, where its sibling components count but
            // the target itself does not. A target that is not a component has no starting point
            // and ends in the fault below.
            for (var above = (target as Component)?.Object; above != null; above = above.Parent)
            {
                foreach (var component in above.Components)
                {
                    if (component != target && Find(component.GetType(), name, words) is { } found)
                    {
                        return (component, found, words, "");
                    }
                }
            }

            return (null, null, null, $"no method '{call}' on this object or its parents");
        }

        // The last dot parts the path from the method: "#buy.label.Move(1.5)" seeks Move on
        // "buy.label". The dot in 1.5 does not count, because name ends at the bracket.
        var dot = name.LastIndexOf('.');
        var part = dot < 0 ? null : setting.Scope.Find(name[1..dot]);
        IEnumerable<object> owners = part is SceneObject one ? one.Components : part == null ? [] : [part];
        foreach (var owner in owners)
        {
            if (Find(owner.GetType(), name[(dot + 1)..], words) is { } found)
            {
                return (owner, found, words, "");
            }
        }

        return (null, null, null, part == null ? $"unknown id {(dot < 0 ? name : name[..dot])}" : $"{name[..dot]} has no method '{call[(dot + 1)..]}'");
    }

    private static MethodInfo? Find(Type? type, string name, string[]? words)
    {
        for (; type != null && type != typeof(object); type = type.BaseType)
        {
            foreach (var method in type.GetMethods(Any))
            {
                if (method.Name == name && !method.IsGenericMethod && (words == null ? method.GetParameters().Length <= 1 : method.GetParameters().Length == words.Length))
                {
                    return method;
                }
            }
        }

        return null;
    }

    /// <summary>Reads the constants that the method gets. They are null if it gets the event's own value.</summary>
    private static bool TryRead(TemplateLibrary library, MethodInfo method, string[]? words, Type happening, out object?[]? arguments, out string fault)
    {
        var parameters = method.GetParameters();
        (arguments, fault) = (words == null ? null : new object?[words.Length], "");
        // A plain event has no value to pass on, so the defaults stand in. This succeeds only if
        // all parameters are optional, which includes having none; the fault text matters only on
        // failure.
        if (words == null && happening == typeof(TemplateEvent))
        {
            fault = $"{method.Name} needs an argument: {method.Name}(…)";
            arguments = [.. parameters.Select(parameter => parameter.DefaultValue)];
            return Array.TrueForAll(parameters, parameter => parameter.IsOptional);
        }

        for (var index = 0; index < words?.Length; index++)
        {
            arguments![index] = library.Values.Read(words[index], parameters[index].ParameterType, out var wrong);
            if (wrong != null)
            {
                fault = wrong;
                return false;
            }
        }

        return true;
    }

    private static void Connect(object happening, object owner, MethodInfo method, object?[]? arguments)
    {
        if (happening is TemplateEvent plain)
        {
            plain.Bind(() => Call(owner, method, arguments!));
            return;
        }

        // The value type is known only at run time, so ConnectValue is closed over the first type
        // argument of the event's class.
        typeof(TemplateBinding).GetMethod(nameof(ConnectValue), BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(happening.GetType().GetGenericArguments()[0])
            .Invoke(null, [happening, owner, method, arguments]);
    }

    // Without constants the method gets the event's own value.
    private static void ConnectValue<T>(TemplateEvent<T> happening, object owner, MethodInfo method, object?[]? constants) =>
        happening.Bind(value => Call(owner, method, constants ?? (method.GetParameters().Length == 0 ? [] : [value])));

    /// <summary>
    /// DoNotWrapExceptions lets an exception from the method surface as itself instead of inside a
    /// TargetInvocationException.
    /// </summary>
    private static void Call(object owner, MethodInfo method, object?[] values) =>
        method.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, values, null);
}
