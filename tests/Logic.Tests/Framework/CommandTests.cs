/*
 * Follows a command's writes from the logic collections through the change storage into the saved
 * record, and from there to the views. The map and the list share the host's Changes with its
 * commands, so a write inside Run is recorded under the collection's id. The collection itself
 * changes at once, while its Interface, the view side, follows only when the changes are applied.
 * The tests compare these two sides with Saved and the logs to pin down order, failures, nesting
 * and manual batches.
 */
using Base;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace Logic.Tests.Framework;

public class CommandTests
{
    private readonly TestHost _host = new();
    private readonly StructLogicDictionary<int, long> _scorers = new(saveChanges: true);
    private readonly ValueLogicList<int> _turns = new();

    public CommandTests()
    {
        // Init supplies the change storage and the id that starts each change string, so it must
        // come before any write.
        _scorers.Init("root.global_scorers", _host.Changes, new Dictionary<string, long>());
        _turns.Init("root.turns", _host.Changes, []);
    }

    [Fact]
    public void ACommandIsHashedAndStoredBeforeAnyViewChanges()
    {
        var order = new List<string>();
        // Reads the view at the moment of saving. A count of 0 there, although the command has
        // already written key 5, proves that the views wait for the save.
        _host.Saving = () => order.Add($"saved, view {_scorers.Interface.Count}");
        _scorers.Interface.Changes.Subscribe(change => order.Add($"view {change.Value}"));

        _host.Commands.Run("LevelUp", () =>
        {
            _scorers[5] = 120;
            // A change without a collection adds its text as it stands; the record joins the texts
            // with a space.
            _host.Changes.AddChange(this, "root.level.5", null, null);
        }, 7, "x");

        var (data, changes) = Assert.Single(_host.Saved);
        Assert.Equal("root.global_scorers.map.set.5.120 root.level.5", changes);
        Assert.Equal("16d10b60fd3e098c161951ad3f75287d", Convert.ToHexStringLower(data.StateHash!));
        Assert.Equal(["saved, view 0", "view 120"], order);
        // The hash is printed as decimal bytes, so the leading hex 16 d1 0b from above appears as
        // 22 209 11.
        Assert.StartsWith("Time: 1700000000, NameCommand: LevelUp, Args: 7, x, StateHash: [22 209 11 ", data.ToString());
        Assert.False(_host.Changes.HasChanges);
    }

    [Fact]
    public void ACommandWithoutChangesHasNoHash()
    {
        _host.Commands.Run(() => { });

        // A command that changes nothing is still saved, but with null changes and no hash.
        var (data, changes) = Assert.Single(_host.Saved);
        Assert.Null(changes);
        Assert.EndsWith("Args: , StateHash: [not changed], TimeHash: [not changed]", data.ToString());
    }

    [Fact]
    public void FailedCommandsWritesAreIncludedInTheNextCommand()
    {
        var failure = Assert.Throws<InvalidOperationException>(() => _host.Commands.Run("Buy", () =>
        {
            _scorers[1] = 10;
            throw new ArgumentException("no money");
        }, 3));
        Assert.Equal("Error command = Buy(3) no money", failure.Message);
        Assert.Empty(_host.Saved);
        Assert.Empty(_scorers.Interface);

        // The failed command's write was not undone, only held back from the record and the view.
        // This command therefore carries both strings, the old 1.10 before its own 2.20.
        _host.Commands.Run(() => _scorers[2] = 20);

        Assert.Equal("root.global_scorers.map.set.1.10 root.global_scorers.map.set.2.20", Assert.Single(_host.Saved).Changes);
        Assert.Equal(2, _scorers.Interface.Count);
    }

    [Fact]
    public void FailingViewIsReportedAndOtherViewsStillUpdate()
    {
        // Subscribing calls this at once, when key 1 is still missing, so null is replaced by 1.
        // The later write of 0 makes the division throw inside the view update.
        _scorers.GetProperty(1).Subscribe(value => _ = 10 / (value ?? 1));

        _host.Commands.Run(() =>
        {
            _scorers[1] = 0;
            _scorers[2] = 20;
        });

        Assert.Contains(_host.Log.Lines, line => line.StartsWith("Error: Error apply change Attempted to divide by zero."));
        Assert.Equal([0L, 20L], _scorers.Interface.Values);
    }

    /// <summary>A subscriber starts a command between two updates of a list; that command's update must come after both.</summary>
    [Fact]
    public void CommandStartedByAViewIsRecordedSeparately()
    {
        var seenByNested = new List<int>();
        _turns.Interface.Changes.Subscribe(change =>
        {
            if (change.Value == 1)
            {
                // The logic list already holds 1 and 2, so index 2 is its end, although the view
                // has only shown the 1 so far.
                _host.Commands.Run("Nested", () => _turns.Insert(2, 3));
                // Read straight after the nested Run: 1, 2, 3 shows that the outer command's
                // waiting 2 was applied before the nested 3, and both before Run returned.
                seenByNested.AddRange(_turns.Interface);
            }
        });

        _host.Commands.Run("Outer", () =>
        {
            _turns.Add(1);
            _turns.Add(2);
        });

        Assert.Equal(["Outer", "Nested"], _host.Saved.Select(command => command.Data.NameCommand));
        Assert.Equal("root.turns.list.insert.2:3", _host.Saved[1].Changes);
        Assert.Equal([1, 2, 3], _turns.Interface);
        Assert.Equal([1, 2, 3], seenByNested);
        Assert.False(_host.Changes.HasChanges);
    }

    [Fact]
    public void FailedNestedCommandsWritesAreKeptForTheNextCommand()
    {
        _scorers.GetProperty(1).Subscribe(value =>
        {
            if (value == 10)
            {
                _host.Commands.Run(() =>
                {
                    _scorers[2] = 20;
                    throw new ArgumentException("refused");
                });
            }
        });

        // The nested command fails inside a subscriber, so this Run still completes and is
        // Saved[0]. The write of key 2 stays pending, and the empty command below records it as
        // Saved[1].
        _host.Commands.Run(() => _scorers[1] = 10);
        _host.Commands.Run(() => { });

        Assert.Equal("root.global_scorers.map.set.2.20", _host.Saved[1].Changes);
        Assert.Equal(20, _scorers.Interface[2]);
    }

    [Fact]
    public void FailuresAfterAPreviewInAViewStillReachTheRealLog()
    {
        _scorers.GetProperty(1).Subscribe(value =>
        {
            if (value == 10)
            {
                // Runs between the updates of key 1 and key 2. The failing view on key 2 then
                // shows whether errors go to the real log again after the sandbox has used its
                // own.
                _host.Sandbox.Run(() => throw new ArgumentException("preview"));
            }
        });
        _scorers.GetProperty(2).Subscribe(value => _ = value == 20 ? throw new ArgumentException("view") : 0);

        _host.Commands.Run(() =>
        {
            _scorers[1] = 10;
            _scorers[2] = 20;
        });

        Assert.StartsWith("log with error: Ошибка эмуляции message = preview stackTrace = \n", Assert.Single(_host.SandboxLog.Lines));
        Assert.Contains(_host.Log.Lines, line => line.StartsWith("Error: Error apply change view"));
    }

    [Fact]
    public void ACommandThatEndsInManualModeIsAppliedAndReported()
    {
        _host.Commands.Run(() =>
        {
            // In manual mode writes wait for a batch. This command leaves that mode on, so Run has
            // to return to Auto, apply the write anyway and log the mismatch.
            _host.Changes.SetMode(ApplyMode.Manual);
            _scorers[1] = 10;
        });

        Assert.False(_host.Changes.IsManual);
        Assert.Equal(10, _scorers.Interface[1]);
        Assert.Contains(_host.Log.Lines, line => line.StartsWith("log with error: ") && line.Contains("message: Apppy Mode need Auto object type = ChangeStorage"));
    }

    [Fact]
    public void BatchesRunOnceAndOnlyWhenInvoked()
    {
        var batches = new List<Action>();
        _host.Commands.Run(() =>
        {
            _host.Changes.SetMode(ApplyMode.Manual);
            foreach (var value in new[] { 1, 2, 3 })
            {
                _turns.Add(value);
                // Batch packs the changes made since the previous batch into an action, here one
                // per turn. The view changes only when that action is invoked.
                batches.Add(_host.Changes.Batch(() => $"turn {value}"));
            }

            _host.Changes.SetMode(ApplyMode.Auto);
        });
        Assert.Empty(_turns.Interface);

        // Batches may be invoked out of order: skipping the second leaves 2 waiting while 1 and 3
        // are shown.
        batches[0]();
        batches[2]();
        Assert.Equal([1, 3], _turns.Interface);

        // The last index is reused; the old batch must not be mistaken for the new one.
        _turns.Add(4);
        batches.Add(_host.Changes.Batch(() => "turn 4"));
        batches[2]();
        Assert.Equal([1, 3], _turns.Interface);
        batches[3]();
        Assert.Equal([1, 3, 4], _turns.Interface);

        // Drops the waiting batch of turn 2 without applying it, so invoking its action afterwards
        // leaves the view as it is.
        _host.Changes.ClearAllNoApplyChanges();
        batches[1]();
        Assert.Equal([1, 3, 4], _turns.Interface);
        Assert.Contains("Info: No apply batch description turn 2", _host.Log.Lines);
        Logger.WriteLog();
        // Split gives one part more than there are matches, hence the minus one. The two matches
        // fit the two late calls: batches[2] a second time, and batches[1] after the clearing.
        Assert.Equal(2, _host.Log.Lines[^1].Split("Calling an already applied change index = ").Length - 1);
    }

    [Fact]
    public void PendingBatchesApplyOldestFirstAndTheirFramesThenDoNothing()
    {
        var batches = new List<Action>();
        _host.Commands.Run(() =>
        {
            _host.Changes.SetMode(ApplyMode.Manual);
            foreach (var turn in new[] { 1, 2, 3 })
            {
                _turns.Add(turn);
                batches.Add(_host.Changes.Batch(() => ""));
            }

            _host.Changes.SetMode(ApplyMode.Auto);
        });
        batches[0]();

        // Applies the batches of turns 2 and 3 in the order they were made. Invoking batches[1]
        // afterwards changes nothing and, unlike after ClearAllNoApplyChanges, leaves no "already
        // applied" message.
        _host.Changes.ApplyWaitingBatches();
        batches[1]();

        Assert.Equal([1, 2, 3], _turns.Interface);
        Logger.WriteLog();
        Assert.DoesNotContain(_host.Log.Lines, line => line.Contains("already applied"));
    }

    [Fact]
    public void ServerStateIsRefreshedWhenACommandRequestsIt()
    {
        _host.Commands.Run(() =>
        {
            _host.Changes.AddServerChange();
            _host.Changes.AddServerChange();
        });
        // Two requests within one command give one refresh, and this command, which asks for none,
        // must not cause another.
        _host.Commands.Run(() => { });

        Assert.Equal(1, _host.ServerRefreshes);
    }
}
