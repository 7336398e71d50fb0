using System.Collections.Concurrent;
using System.Reflection;

namespace Client.Framework.App;

/// <summary>Marks the method through which an object receives its services. An optional parameter may stay without one.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class InjectAttribute : Attribute;

/// <summary>Holds one object per bound type and passes them to methods marked with <see cref="InjectAttribute"/>.</summary>
public sealed class InjectionContainer
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private static readonly ConcurrentDictionary<Type, IReadOnlyList<MethodInfo>> Methods = new();

    private readonly Dictionary<Type, object> _bound = [];

    /// <summary>Replaces an earlier binding. Objects that were already injected keep the old instance.</summary>
    public void Bind(Type type, object instance) => _bound[type] = instance;

    public void Bind<T>(T instance)
        where T : class => Bind(typeof(T), instance);

    public T? Resolve<T>()
        where T : class => (T?)_bound.GetValueOrDefault(typeof(T));

    /// <summary>Calls the marked methods, those of the base classes first.</summary>
    /// <exception cref="InvalidOperationException">A required service is not bound.</exception>
    public void Inject(object target)
    {
        foreach (var method in Methods.GetOrAdd(target.GetType(), FindMethods))
        {
            method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, [.. method.GetParameters().Select(parameter => Find(target, parameter))], null);
        }
    }

    private object? Find(object target, ParameterInfo parameter) =>
        _bound.GetValueOrDefault(parameter.ParameterType)
            ?? (parameter.IsOptional ? null : throw new InvalidOperationException($"{target.GetType().Name} needs a {parameter.ParameterType.Name}, but none is bound"));

    private static IReadOnlyList<MethodInfo> FindMethods(Type type)
    {
        var found = new List<MethodInfo>();
        for (var one = type; one != null; one = one.BaseType)
        {
            found.InsertRange(0, one.GetMethods(Own).Where(method => method.GetCustomAttribute<InjectAttribute>(inherit: false) != null));
        }

        return found;
    }
}
