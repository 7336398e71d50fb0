using Base;
using Engine.Loop;

namespace Client.Battle;

/// <summary>A wave and its mobs. Beaten mobs stay listed; those that flee are removed.</summary>
public readonly record struct CurrentWave
{
    public CurrentWave(int countWave, IEnumerable<IMobBattleData> mobs)
    {
        CountWave = countWave;
        foreach (var mob in mobs)
        {
            Members.Add(mob);
        }

        Members.Changes.Subscribe(change =>
        {
            if (change.Kind == CollectionChangeKind.Replace)
            {
                EngineLog.Error($"transform {change.OldValue.Id} to {change.Value.Id}");
            }
        });
    }

    /// <summary>Counts from 1.</summary>
    public int CountWave { get; }

    public IObservableList<IMobBattleData> Mobs => Members;

    internal ObservableList<IMobBattleData> Members { get; } = new();
}
