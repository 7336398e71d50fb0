using TurnBasedLogic.Contracts;

// Migrates saved states to new layouts. Each layout has a state version, which several versions of the logic library share.
namespace TurnBasedLogic.Core.Migrations;

/// <summary>A layout of the state.</summary>
public interface IMigrationState
{
    /// <summary>The first version of the logic library that no longer uses this layout.</summary>
    int Version { get; }

    int StateVersion { get; }
}

/// <summary>The layout that follows <typeparamref name="T1"/>.</summary>
public interface IMigrationState<in T1> : IMigrationState
{
    /// <summary>Returns a state in the new layout, with the fields that both layouts share copied over.</summary>
    object CopyTo(T1 data);
}

/// <summary>Migrates one thing that copying cannot. Needs a parameterless constructor.</summary>
public interface IMigration<in T1, in T2>
{
    void Migrate(T1 oldData, T2 newData);
}

/// <summary>The migration from one layout to the next.</summary>
public interface IMigrationData
{
    object? Apply(object data);

    void AddMigration(Type type);

    /// <summary>The class of the old states.</summary>
    Type Type { get; }

    IMigrationState State { get; }
}

public sealed class MigrationData<T>(BaseMigrationHelper helper, T oldState, IMigrationState<T> migratedState) : IMigrationData
    where T : IMigrationState
{
    private readonly List<IMigration<T, IMigrationState<T>>> _migrations = [];

    public Type Type => typeof(T);

    public IMigrationState State => oldState;

    public object? Apply(object data) => helper.ApplyAllMigrations((T)data, migratedState, _migrations);

    public void AddMigration(Type type)
    {
        if (Activator.CreateInstance(type) is IMigration<T, IMigrationState<T>> migration)
        {
            _migrations.Add(migration);
        }
    }
}

public interface IMigrationHelper
{
    /// <summary>The class of the states with this state version.</summary>
    Type GetOldVersion(int version);

    /// <summary>Returns the state migrated to the layout that follows the given version.</summary>
    object? Migration(object oldData, int i);
}

public abstract class BaseMigrationHelper(Type[] allTypes) : IMigrationHelper
{
    private readonly Dictionary<int, int> _versions = [];
    private readonly Dictionary<int, IMigrationData> _migrationDatas = [];

    /// <summary>The state version that a version of the logic library works with.</summary>
    public int GetVersionData(int versionLib) => _versions[versionLib];

    public Type GetOldVersion(int version) => _migrationDatas[version].Type;

    public object? Migration(object oldData, int version) => _migrationDatas[version].Apply(oldData);

    public IMigrationState<T>? ApplyAllMigrations<T>(T oldData, IMigrationState<T> newData, IReadOnlyList<IMigration<T, IMigrationState<T>>> migrations)
    {
        var result = newData.CopyTo(oldData) as IMigrationState<T>;
        foreach (var migration in migrations)
        {
            migration.Migrate(oldData, result!);
        }

        return result;
    }

    protected void AddAllMigrations(IReadOnlyCollection<IMigrationData> list)
    {
        foreach (var type in allTypes)
        {
            var oldState = GetOldState(type);
            foreach (var data in list.Where(data => data.Type == oldState))
            {
                data.AddMigration(type);
            }
        }

        foreach (var data in list.OrderBy(data => data.State.StateVersion))
        {
            var stateVersion = data.State.StateVersion;
            _migrationDatas[stateVersion] = data;
            if (stateVersion == 0)
            {
                continue;
            }

            for (var version = _migrationDatas[stateVersion - 1].State.Version; version < data.State.Version; version++)
            {
                _versions[version] = stateVersion;
            }
        }
    }

    private static Type? GetOldState(Type type) =>
        type.IsAbstract
            ? null
            : type.GetInterfaces()
                .FirstOrDefault(face => face.IsGenericType && face.GetGenericTypeDefinition() == typeof(IMigration<,>))
                ?.GetGenericArguments()[0];
}

public interface IMigrationController
{
    bool CheckMigrate(int oldVersion, int newVersion);

    /// <summary>Reads a state saved in the old state version and migrates it, one layout at a time, to the new one.</summary>
    object? Migrate(string migrate, int oldVersion, int newVersion);
}

public sealed class MigrationController(ILogicSerializator serializator, IMigrationHelper helper) : IMigrationController
{
    public bool CheckMigrate(int oldVersion, int newVersion) => oldVersion != newVersion;

    public object? Migrate(string migrate, int oldVersion, int newVersion)
    {
        object? state = serializator.Deserialize(migrate, helper.GetOldVersion(oldVersion));
        for (var version = oldVersion; version < newVersion; version++)
        {
            state = helper.Migration(state!, version);
        }

        return state;
    }
}
