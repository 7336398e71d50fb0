namespace TurnBasedLogic.Core;

/// <summary>The parsed design data of one language.</summary>
public interface IStaticInternalStorage
{
    /// <summary>Hands the parsed collections to their sections; called once, before anybody reads.</summary>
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
