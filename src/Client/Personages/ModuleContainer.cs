using System.Reflection;

namespace Client.Personages;

/// <summary>A character's modules by interface. It disposes a module when that is replaced or removed, and all of them with itself.</summary>
public sealed class ModuleContainer : IDisposable
{
    private const BindingFlags Constructors = BindingFlags.Instance | BindingFlags.Public | BindingFlags.DoNotWrapExceptions;

    private readonly OrderedDictionary<Type, object> _moduleImplementation = [];
    private readonly Dictionary<Type, Type> _moduleTypeForReplace = [];

    /// <summary>Makes <see cref="AutoRegister"/> create <typeparamref name="TModule"/> instead of the default. The first replacement wins.</summary>
    public void Register<TInterface, TModule>()
        where TInterface : class
        where TModule : class, TInterface => _moduleTypeForReplace.TryAdd(typeof(TInterface), typeof(TModule));

    /// <summary>Creates the default module or its replacement with the constructor that fits the arguments, and registers it.</summary>
    public void AutoRegister<TInterface, TDefault>(params object?[] args)
        where TInterface : class
        where TDefault : class, TInterface
    {
        var type = _moduleTypeForReplace.GetValueOrDefault(typeof(TInterface), typeof(TDefault));
        Register((TInterface?)Activator.CreateInstance(type, Constructors, null, args, null));
    }

    /// <summary>Registers a module; null removes the current one.</summary>
    public void Register<TInterface>(TInterface? implementation)
        where TInterface : class
    {
        if (Get<TInterface>() is IDisposable old && !ReferenceEquals(old, implementation))
        {
            old.Dispose();
        }

        if (implementation == null)
        {
            _moduleImplementation.Remove(typeof(TInterface));
        }
        else
        {
            _moduleImplementation[typeof(TInterface)] = implementation;
        }
    }

    /// <summary>Returns null when there is no such module.</summary>
    public TInterface? Get<TInterface>()
        where TInterface : class => _moduleImplementation.GetValueOrDefault(typeof(TInterface)) as TInterface;

    /// <summary>For siblings that the character's kind always registers; throws when there is none.</summary>
    public TInterface Require<TInterface>()
        where TInterface : class => Get<TInterface>() ?? throw new InvalidOperationException($"The character has no {typeof(TInterface).Name}");

    public void Dispose()
    {
        foreach (var module in _moduleImplementation.Values.OfType<IDisposable>().ToList())
        {
            module.Dispose();
        }

        _moduleImplementation.Clear();
    }
}
