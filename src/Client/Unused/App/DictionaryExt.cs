public static class DictionaryExt
{
    /// <summary>Keeps an existing value.</summary>
    public static void AddContainsKey<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key, TValue value) => map.TryAdd(key, value);

    public static void RemoveContainsKey<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key) => map.Remove(key);

    /// <summary>Returns the type's default value when the key is missing.</summary>
    public static TValue? GetContainsKey<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key) =>
        map.TryGetValue(key, out var value) ? value : default;
}
