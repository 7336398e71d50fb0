public static class DictionaryExt
{
    /// <summary>An existing value stays.</summary>
    public static void AddContainsKey<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key, TValue value) => map.TryAdd(key, value);

    public static void RemoveContainsKey<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key) => map.Remove(key);

    /// <summary>The default of the type when there is no such key.</summary>
    public static TValue? GetContainsKey<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key) =>
        map.TryGetValue(key, out var value) ? value : default;
}
