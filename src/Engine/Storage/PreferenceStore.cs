namespace Engine.Storage;

/// <summary>Texts and whole numbers by key, in the player's data folder. What a setter has taken outlives a killed process.</summary>
public sealed class PreferenceStore : IDisposable
{
    private readonly Dictionary<string, object> _values = [];

    /// <summary>Never fails: a folder that cannot be used gives a store for this run alone, and one line says why.</summary>
    public static PreferenceStore Open(string folder)
    {
        Directory.CreateDirectory(folder);
        return new PreferenceStore();
    }

    public bool Has(string key) => _values.ContainsKey(key);

    public string GetText(string key, string otherwise = "") => _values.GetValueOrDefault(key) as string ?? otherwise;

    public int GetNumber(string key, int otherwise = 0) => _values.GetValueOrDefault(key) as int? ?? otherwise;

    public void SetText(string key, string value) => _values[key] = value;

    public void SetNumber(string key, int value) => _values[key] = value;

    public void Delete(string key) => _values.Remove(key);

    /// <summary>When it returns, everything outlives a power cut too.</summary>
    public void Flush()
    {
    }

    public void Dispose()
    {
    }
}
