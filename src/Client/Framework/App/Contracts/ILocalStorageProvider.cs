namespace Systems.Contracts;

/// <summary>Keeps single values by id.</summary>
public interface ILocalStorageProvider
{
    /// <summary>Returns the type's default value when nothing is stored.</summary>
    T? LoadData<T>(string id);

    void SaveData(object? data, string id);
}
