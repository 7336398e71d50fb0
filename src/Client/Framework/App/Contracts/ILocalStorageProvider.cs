namespace Systems.Contracts;

/// <summary>Keeps single values by id.</summary>
public interface ILocalStorageProvider
{
    /// <summary>The default of the type when nothing is stored.</summary>
    T? LoadData<T>(string id);

    void SaveData(object? data, string id);
}
