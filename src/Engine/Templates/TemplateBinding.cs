using System.Reflection;
using Engine.Objects;

namespace Engine.Templates;

/// <summary>Binds events to methods: <c>SelectStar(3)</c> of the nearest component upwards, <c>#tabs.PlayState(Money)</c> of another.</summary>
internal static class TemplateBinding
{
    private const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static void Bind(TemplateLibrary library, object target, TemplateMember member, TemplateSetting setting)
    {
        foreach (var call in setting.Value.Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var (owner, method, words, fault) = Find(target, call, setting);
            if (method == null)
            {
                library.Report(setting.Place, $"{setting.Name}: {fault}");
                continue;
            }

            Bind(library, member.Get(target)!, owner!, method, words, setting);
        }
    }

    private static (object? Owner, MethodInfo? Method, string[]? Words, string Fault) Find(object target, string call, TemplateSetting setting)
    {
        var bracket = call.IndexOf('(');
        var name = bracket < 0 ? call : call[..bracket];
        string[]? words = bracket < 0 ? null : call[(bracket + 1)..].TrimEnd(')').Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        if (!name.StartsWith('#'))
        {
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

    private static void Bind(TemplateLibrary library, object happening, object owner, MethodInfo method, string[]? words, TemplateSetting setting)
    {
        var parameters = method.GetParameters();
        var constants = new object?[parameters.Length];
        for (var index = 0; words != null && index < parameters.Length; index++)
        {
            constants[index] = library.Values.Read(words[index], parameters[index].ParameterType, out var fault);
            if (fault != null)
            {
                library.Report(setting.Place, $"{setting.Name}: {fault}");
                return;
            }
        }

        if (happening is TemplateEvent plain)
        {
            if (words == null && parameters.Length > 0 && !parameters[0].IsOptional)
            {
                library.Report(setting.Place, $"{setting.Name}: {method.Name} needs an argument: {method.Name}(…)");
                return;
            }

            plain.Bind(() => Call(owner, method, parameters.Length > 0 && words == null ? [parameters[0].DefaultValue] : constants));
            return;
        }

        typeof(TemplateBinding).GetMethod(nameof(BindValue), BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(happening.GetType().GetGenericArguments()[0])
            .Invoke(null, [happening, owner, method, words == null ? null : constants]);
    }

    // Without constants the method gets the event's own value.
    private static void BindValue<T>(TemplateEvent<T> happening, object owner, MethodInfo method, object?[]? constants) =>
        happening.Bind(value => Call(owner, method, constants ?? (method.GetParameters().Length == 0 ? [] : [value])));

    private static void Call(object owner, MethodInfo method, object?[] values) =>
        method.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, values, null);
}
