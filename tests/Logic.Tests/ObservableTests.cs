/*
 * Pins down when, and in what order, the observable value, dictionary, list and slot map report
 * their contents. The notification tests subscribe handlers that write to the shared _seen list,
 * make changes, and hand the whole expected sequence to Expect, so a missing, extra or misplaced
 * notice fails. The slot map tests compare the enumeration order instead, once by hand and once
 * against a model driven by random steps.
 */
using Base;

namespace Logic.Tests;

public class ObservableTests
{
    private readonly List<string> _seen = [];

    [Fact]
    public void SubscriberGetsTheCurrentValueAndEachChange()
    {
        var value = new ObservableValue<int>(1);
        var subscription = value.Subscribe(next => _seen.Add($"{next}"));
        value.SubscribeToChanges(next => _seen.Add($"changed to {next}"));
        // Writing an equal value notifies nobody, while Publish(2) below repeats 2 to both
        // subscribers although nothing has changed.
        value.Value = 1;
        value.Value = 2;
        value.Publish(2);
        subscription.Dispose();
        subscription.Dispose();
        value.Value = 3;

        Expect("1", "2", "changed to 2", "2", "changed to 2", "changed to 3");
    }

    // An escaping mob's status is briefly Leave and then dead; both values must reach every view.
    [Fact]
    public void SubscribersWriteIsDeliveredAfterTheCurrentValue()
    {
        var value = new ObservableValue<int>(0);
        value.Subscribe(next =>
        {
            _seen.Add($"first {next}");
            if (next is > 0 and < 3)
            {
                // The nested write waits for the round in progress: second still gets 1 before
                // first gets 2.
                value.Value = next + 1;
            }

            if (next == 2)
            {
                // The value is already 3 here, so late gets 3 on subscribing and must not get it
                // again in the round for 3.
                value.Subscribe(late => _seen.Add($"late {late}"));
            }
        });
        value.Subscribe(next => _seen.Add($"second {next}"));
        _seen.Clear();

        value.Value = 1;

        Expect("first 1", "second 1", "first 2", "late 3", "second 2", "first 3", "second 3");
    }

    [Fact]
    public void UnsubscribingDuringNotificationIsSafe()
    {
        var value = new ObservableValue<int>(0);
        IDisposable? second = null;
        // Runs before second's turn in the same round, so second must not see even the 1.
        value.SubscribeToChanges(_ => second!.Dispose());
        second = value.SubscribeToChanges(next => _seen.Add($"second {next}"));
        value.SubscribeToChanges(next => _seen.Add($"third {next}"));

        value.Value = 1;
        value.Value = 2;

        Expect("third 1", "third 2");
    }

    [Fact]
    public void ThrowingSubscriberDoesNotStopOthersAndTheWriterGetsTheException()
    {
        var value = new ObservableValue<int>(0);
        value.SubscribeToChanges(next => throw new InvalidOperationException($"first {next}"));
        value.SubscribeToChanges(next => _seen.Add($"{next}"));

        // A single failure reaches the writer as it was thrown; two in one round are wrapped
        // together, in subscription order.
        Assert.Equal("first 1", Assert.Throws<InvalidOperationException>(() => value.Value = 1).Message);
        value.SubscribeToChanges(next => throw new InvalidOperationException($"third {next}"));
        var both = Assert.Throws<AggregateException>(() => value.Value = 2);
        Assert.Equal(["first 2", "third 2"], both.InnerExceptions.Select(failure => failure.Message));
        Assert.Throws<InvalidOperationException>(() => value.Subscribe(_ => throw new InvalidOperationException("at once")));

        Expect("1", "2");
    }

    [Fact]
    public void DictionaryRaisesEachKindOfChange()
    {
        var map = new ObservableDictionary<string, int>();
        map.Changes.Subscribe(change => _seen.Add($"{change.Kind} {change.Key} {change.Value} {change.OldValue}"));

        map["a"] = 1;
        map["b"] = 2;
        // Unlike ObservableValue, the dictionary reports an equal value too, as a Replace from 2
        // to 2.
        map["b"] = 2;
        Assert.False(map.Remove("c"));
        Assert.True(map.Remove("b"));
        // Clear raises one Reset and no Remove for the remaining "a"; the null key prints as
        // nothing, hence the two spaces.
        map.Clear();

        Expect("Add a 1 0", "Add b 2 0", "Replace b 2 2", "Remove b 2 2", "Reset  0 0");
    }

    [Fact]
    public void ListRaisesEachKindOfChange()
    {
        var list = new ObservableList<string> { "a" };
        list.Changes.Subscribe(change => _seen.Add($"{change.Kind} {change.Index} {change.Value} {change.OldValue}".TrimEnd()));

        list.Add("c");
        list.Insert(1, "b");
        list[0] = "A";
        Assert.True(list.Remove("b"));
        Assert.False(list.Remove("b"));
        list.Clear();

        Expect("Add 1 c", "Add 1 b", "Replace 0 A a", "Remove 1 b b", "Reset -1");
    }

    // The hash of the player's state depends on this order.
    [Fact]
    public void SlotMapEnumeratesInSlotOrder()
    {
        var map = new SlotMap<int, string>();
        Assert.Equal([1, 2, 3], Write(1, 2, 3));
        map.Remove(2);
        Assert.Equal([1, 4, 3], Write(4));
        // Slots 0 and 2 are freed in that order and reused last first: 5 takes slot 2 and 6 takes
        // slot 0, around 4 in slot 1.
        map.Remove(1);
        map.Remove(3);
        Assert.Equal([6, 4, 5], Write(5, 6));
        map.Remove(4);
        // Clear must also forget the freed slot 1, or 9 would land there instead of in slot 0.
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

    // Compares hash collisions, growth and slot reuse against a naive reference implementation.
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void SlotMapMatchesAPlainListOfSlots(int seed)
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
                // A key already present keeps its slot, and TryPop isn't reached. When nothing is
                // freed, TryPop sets slot to 0, so the new index has to come from the count.
                if (slot < 0 && !freed.TryPop(out slot))
                {
                    slot = slots.Count;
                    slots.Add(null);
                }

                slots[slot] = (key, step);
            }

            // OfType skips the null slots and leaves the live entries in slot order. Comparing
            // after every step stops the run at the first operation that diverges.
            Assert.Equal(slots.OfType<(int Key, int Value)>(), map.Select(entry => (entry.Key, entry.Value)));
        }
    }

    private void Expect(params string[] seen)
    {
        Assert.Equal(seen, _seen);
        _seen.Clear();
    }
}
