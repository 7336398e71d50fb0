using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

/// <summary>The parsed design data of one language.</summary>
public interface IStaticInternalStorage : IStaticInternalData
{
    /// <summary>Passes the parsed collections to their sections; safe to call again.</summary>
    void Init();
}

/// <summary>The root of the design data as rules and client read it.</summary>
public interface IInitStaticData<in T>
{
    void InitSingle(T data);

    void InitVariants(IStaticVariantsStorage storage);
}

/// <summary>A read-only view of one parsed record.</summary>
public interface IStaticSingleData<in T>
{
    void InitSingle(T value);
}

public static class StaticInitializatorExtensions
{
    /// <summary>Fills <paramref name="view"/> with the host's design data, directly or through a variant storage.</summary>
    /// <param name="activeTests">The A/B tests whose variants apply, the most important first.</param>
    public static void Fill<TSStatic>(this IStaticInitializator source, IInitStaticData<TSStatic> view, bool isVariants, IEnumerable<string>? activeTests = null)
        where TSStatic : IStaticInternalStorage
    {
        var data = source.GetStatic<TSStatic>();
        if (!isVariants)
        {
            data.Init();
            view.InitSingle(data);
            return;
        }

        var storage = new StaticAbTestStorage<TSStatic>();
        storage.SetStatic(data);
        storage.SetAbTests(source.GetTests<TSStatic>());
        storage.SetAbTest(activeTests);
        view.InitVariants(storage);
    }
}
