using Base;

namespace Logic.Tests;

public class ObservableTests
{
    private readonly List<string> _seen = [];

    [Fact]
    public void AValueIsToldAtOnceAndThenOnEachChange()
    {
        var value = new ObservableValue<int>(1);
        var subscription = value.Subscribe(next => _seen.Add($"{next}"));
        value.SubscribeToChanges(next => _seen.Add($"changed to {next}"));
        value.Value = 1;
        value.Value = 2;
        value.Publish(2);
        subscription.Dispose();
        subscription.Dispose();
        value.Value = 3;

        Expect("1", "2", "changed to 2", "2", "changed to 2", "changed to 3");
    }

    // A mob that escapes has left for an instant and then is dead: both must reach every view.
    [Fact]
    public void WhatAnObserverWritesComesAfterWhatItIsTold()
    {
        var value = new ObservableValue<int>(0);
        value.Subscribe(next =>
        {
            _seen.Add($"first {next}");
            if (next is > 0 and < 3)
            {
                value.Value = next + 1;
            }

            if (next == 2)
            {
                value.Subscribe(late => _seen.Add($"late {late}"));
            }
        });
        value.Subscribe(next => _seen.Add($"second {next}"));
        _seen.Clear();

        value.Value = 1;

        Expect("first 1", "second 1", "first 2", "late 3", "second 2", "first 3", "second 3");
    }

    [Fact]
    public void AnObserverMayLeaveWhileOthersAreTold()
    {
        var value = new ObservableValue<int>(0);
        IDisposable? second = null;
        value.SubscribeToChanges(_ => second!.Dispose());
        second = value.SubscribeToChanges(next => _seen.Add($"second {next}"));
        value.SubscribeToChanges(next => _seen.Add($"third {next}"));

        value.Value = 1;
        value.Value = 2;

        Expect("third 1", "third 2");
    }

    [Fact]
    public void AFailingObserverStopsNoOtherAndTheWriterLearnsOfIt()
    {
        var value = new ObservableValue<int>(0);
        value.SubscribeToChanges(next => throw new InvalidOperationException($"first {next}"));
        value.SubscribeToChanges(next => _seen.Add($"{next}"));

        Assert.Equal("first 1", Assert.Throws<InvalidOperationException>(() => value.Value = 1).Message);
        value.SubscribeToChanges(next => throw new InvalidOperationException($"third {next}"));
        var both = Assert.Throws<AggregateException>(() => value.Value = 2);
        Assert.Equal(["first 2", "third 2"], both.InnerExceptions.Select(failure => failure.Message));
        Assert.Throws<InvalidOperationException>(() => value.Subscribe(_ => throw new InvalidOperationException("at once")));

        Expect("1", "2");
    }

    [Fact]
    public void ADictionaryTellsEachKindOfChange()
    {
        var map = new ObservableDictionary<string, int>();
        Watch(map, "b");
        Expect("b: -", "count 0");

        map["a"] = 1;
        Expect("Add a 1", "count 1");
        map["b"] = 2;
        Expect("Add b 2", "b: 2", "count 2");
        map["b"] = 2;
        Expect("Replace b 2 for 2", "b: 2");
        Assert.False(map.Remove("c"));
        Expect();
        Assert.True(map.Remove("b"));
        Expect("Remove b 2", "b: -", "count 1");
        map.Clear();
        Expect("Reset", "count 0");
        map["b"] = 3;
        map.Clear();
        Expect("Add b 3", "b: 3", "count 1", "Reset", "b: -", "count 0");
    }

    // Each way of watching must end at what the dictionary holds, however deep the writes were nested.
    [Fact]
    public void ADictionaryKeepsTheOrderOfNestedWritesForEveryObserver()
    {
        var map = new ObservableDictionary<string, int>();
        map.Changes.Subscribe(change =>
        {
            if (change is { Kind: CollectionChangeKind.Add, Key: "a" })
            {
                map["a"] = 2;
                map["b"] = 9;
                map.Remove("a");
            }
        });
        Watch(map, "a");
        _seen.Clear();

        map["a"] = 1;

        Assert.Equal(["Add a 1", "Replace a 2 for 1", "Add b 9", "Remove a 2"], _seen.Where(text => text.Contains(" a ") || text.Contains(" b ")));
        Assert.Equal(["a: 1", "a: 2", "a: -"], _seen.Where(text => text.StartsWith("a:")));
        Assert.Equal(["count 1", "count 2", "count 1"], _seen.Where(text => text.StartsWith("count")));
        Assert.Equal((false, 1), (map.Observe("a").Value.Exists, map.ObservableCount.Value));
    }

    [Fact]
    public void AFailingObserverOfADictionaryLeavesNoOtherBehind()
    {
        var map = new ObservableDictionary<string, int>();
        map.Changes.Subscribe(_ => throw new InvalidOperationException("changes"));
        map.Observe("a").SubscribeToChanges(_ => throw new InvalidOperationException("key"));
        Watch(map, "a");
        _seen.Clear();

        var failures = Assert.Throws<AggregateException>(() => map["a"] = 1);

        Assert.Equal(["changes", "key"], failures.InnerExceptions.Select(failure => failure.Message));
        Expect("Add a 1", "a: 1", "count 1");
    }

    [Fact]
    public void AListTellsEachKindOfChange()
    {
        var list = new ObservableList<string> { "a" };
        list.Changes.Subscribe(change => _seen.Add($"{change.Kind} {change.Index} {change.Value} {change.OldValue}".TrimEnd()));
        list.ObservableCount.SubscribeToChanges(count => _seen.Add($"count {count}"));

        list.Add("c");
        list.Insert(1, "b");
        list[0] = "A";
        Assert.True(list.Remove("b"));
        Assert.False(list.Remove("b"));
        list.Clear();

        Expect("Add 1 c", "count 2", "Add 1 b", "count 3", "Replace 0 A a", "Remove 1 b b", "count 2", "Reset -1", "count 0");
    }

    // The hash of the player's state depends on this order.
    [Fact]
    public void AMapListsItsEntriesBySlot()
    {
        var map = new SlotMap<int, string>();
        Assert.Equal([1, 2, 3], Write(1, 2, 3));
        map.Remove(2);
        Assert.Equal([1, 4, 3], Write(4));
        map.Remove(1);
        map.Remove(3);
        Assert.Equal([6, 4, 5], Write(5, 6));
        map.Remove(4);
        map.Clear();
        Assert.Equal([9, 8, 7], Write(9, 8, 7));

        IEnumerable<int> Write(params int[] keys)
        {
            foreach (var key in keys)
            {
                map[key] = $"{key}";
            }

            return map.Keys;
        }
    }

    // Keys that fall together, growth and reuse, against the simplest map that keeps slots.
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void AMapAgreesWithAPlainListOfSlots(int seed)
    {
        var random = new Random(seed);
        var map = new SlotMap<int, int>();
        var slots = new List<(int Key, int Value)?>();
        var freed = new Stack<int>();
        for (var step = 0; step < 5000; step++)
        {
            var key = random.Next(40) * 31;
            var slot = slots.FindIndex(one => one?.Key == key);
            if (random.Next(2) == 0)
            {
                Assert.Equal(slot >= 0, map.Remove(key, out var removed));
                if (slot >= 0)
                {
                    Assert.Equal(slots[slot]!.Value.Value, removed);
                    slots[slot] = null;
                    freed.Push(slot);
                }
            }
            else
            {
                map[key] = step;
                if (slot < 0 && !freed.TryPop(out slot))
                {
                    slot = slots.Count;
                    slots.Add(null);
                }

                slots[slot] = (key, step);
            }

            Assert.Equal(slots.OfType<(int Key, int Value)>(), map.Select(entry => (entry.Key, entry.Value)));
        }
    }

    private void Watch(ObservableDictionary<string, int> map, string key)
    {
        map.Changes.Subscribe(change => _seen.Add(change.Kind switch
        {
            CollectionChangeKind.Reset => "Reset",
            CollectionChangeKind.Replace => $"Replace {change.Key} {change.Value} for {change.OldValue}",
            _ => $"{change.Kind} {change.Key} {change.Value}",
        }));
        map.Observe(key).Subscribe(entry => _seen.Add($"{key}: {(entry.Exists ? entry.Value : "-")}"));
        map.ObservableCount.Subscribe(count => _seen.Add($"count {count}"));
    }

    private void Expect(params string[] seen)
    {
        Assert.Equal(seen, _seen);
        _seen.Clear();
    }
}
