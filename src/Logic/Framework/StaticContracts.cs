using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

/// <summary>The parsed design data of one language.</summary>
public interface IStaticInternalStorage
{
    /// <summary>Hands the parsed collections to their sections; harmless when called again.</summary>
    void Init();
}

/// <summary>The root of the design data as rules and client read it.</summary>
public interface IInitStaticData<in T>
{
    void InitSingle(T data);
}

/// <summary>A read-only view of one parsed record.</summary>
public interface IStaticSingleData<in T>
{
    void InitSingle(T value);
}

public static class StaticInitializatorExtensions
{
    /// <summary>Lets <paramref name="view"/> show the host's design data.</summary>
    public static void Fill<TSStatic>(this IStaticInitializator source, IInitStaticData<TSStatic> view)
        where TSStatic : IStaticInternalStorage
    {
        var data = source.GetStatic<TSStatic>();
        data.Init();
        view.InitSingle(data);
    }
}
