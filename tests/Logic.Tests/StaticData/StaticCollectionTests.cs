/*
 * Checks the maps that hold static data: order, duplicate keys, lookup and the accepted key types.
 * Each test goes through Read, which parses a JSON object with StaticMap and hands the result to a
 * ValueStaticDictionary.
 */
using System.Text;
using Base;
using TurnBasedLogic.Core.Collections;

namespace Logic.Tests.StaticData;

public class StaticCollectionTests
{
    [Fact]
    public void KeysAreFoundInShortAndLongMapsAndKeepTheirOrder()
    {
        foreach (var count in new[] { 0, 1, 8, 9, 1000 })
        {
            // Every second key appears twice: the later value wins, at the first position.
            var keys = Enumerable.Range(0, count).Select(index => (index * 7919 % 10007) - 5000).ToList();
            // The repeats come after all first members. Index 0 gives key -5000 with 1 and later
            // 2, while index 1 gives key 2919 with 1 only.
            var members = keys.Select(key => $"\"{key}\":1").Concat(keys.Where((_, index) => index % 2 == 0).Select(key => $"\"{key}\":2"));

            var map = Read<int>($"{{{string.Join(',', members)}}}");

            Assert.Equal(keys, map.Keys);
            Assert.Equal(keys.Select((_, index) => index % 2 == 0 ? 2 : 1), map.Values);
            Assert.All(keys, key => Assert.Equal(keys.IndexOf(key) % 2 == 0 ? 2 : 1, map[key]));
            // The generated keys lie between -5000 and 5006, so 9999 is missing at each size.
            Assert.False(map.TryGetValue(9999, out _));
            Assert.Throws<KeyNotFoundException>(() => map[9999]);
        }
    }

    [Fact]
    public void KeysAreNumbersOrStrings()
    {
        Assert.Equal(["7", "x"], Read<string>("""{"7":1,"x":1}""").Keys);
        Assert.Equal([5_000_000_000], Read<long>("""{"5000000000":1}""").Keys);
        // The same key fits a long but exceeds the int maximum of 2147483647, and it must fail
        // instead of wrapping around.
        Assert.Throws<JsonFormatException>(() => Read<int>("""{"5000000000":1}"""));
        Assert.Equal("No supproted Key", Assert.Throws<NotSupportedException>(() => Read<DateTime>("""{"7":1}""")).Message);
    }

    private static ValueStaticDictionary<TKey, int> Read<TKey>(string text)
        where TKey : notnull
    {
        var map = new ValueStaticDictionary<TKey, int>();
        map.InitSingle(StaticMap<TKey, int>.Read(new JsonReader(Encoding.UTF8.GetBytes(text)), reader => reader.ReadInt()));
        return map;
    }
}
