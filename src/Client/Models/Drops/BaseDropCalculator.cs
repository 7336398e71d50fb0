using RiziVuder.Data;

namespace Client.Models;

/// <summary>Takes a baseline of the player's moneys, items and shards, and records every rise after it. Losses are not recorded.</summary>
public abstract class BaseDropCalculator : IDropModel, IDisposable
{
    private readonly Dictionary<(DropType Type, int Id), int> _lastValues = [];
    private readonly List<DropEntry> _drop = [];
    private UXData? _uxData;

    public int Exp { get; protected set; }

    public IReadOnlyList<DropEntry> AllDrop => _drop;

    public IEnumerable<DropEntry> SumDrop => _drop
        .GroupBy(gain => (gain.Id, gain.Type))
        .OrderBy(gains => gains.Key)
        .Select(gains => new DropEntry(gains.Key.Id, gains.Key.Type, Math.Min(gains.Sum(gain => gain.Count), KeptOf(gains.Key.Type, gains.Key.Id))))
        .Where(gain => gain.Count > 0);

    /// <summary>Takes a new baseline. Call it just before the action whose gains are wanted.</summary>
    /// <param name="uxData">Raises a drop notice for each gain until the next baseline.</param>
    public void Refresh(UXData? uxData = null)
    {
        RefreshStage();
        _uxData = uxData;
    }

    public abstract void RefreshStage();

    /// <summary>Takes a new baseline for something that happens during a run, and returns what brings the gains of the run back.</summary>
    public Action SetAside()
    {
        var (gains, uxData) = (_drop.ToArray(), _uxData);
        _drop.Clear();
        _uxData = null;
        return () =>
        {
            _drop.Clear();
            _drop.AddRange(gains);
            _uxData = uxData;
        };
    }

    /// <summary>Called at the end of a run. The gains stay, because the result window reads them afterwards.</summary>
    public void FinishStage(int stageId)
    {
    }

    /// <summary>Ignores a scorer that is not a money.</summary>
    public void UpdateScorer(int scorerId, long value)
    {
        if (_lastValues.ContainsKey((DropType.Money, scorerId)) && Record(DropType.Money, scorerId, (int)value) is { } gain)
        {
            _uxData?.UpdateScorer(scorerId, gain);
        }
    }

    public void UpdateItem(int itemId, int value)
    {
        if (Record(DropType.Inventory, itemId, value) is { } gain)
        {
            _uxData?.UpdateItem(itemId, gain);
        }
    }

    public void UpdateShard(int unitId, int value)
    {
        if (Record(DropType.Shard, unitId, value) is { } gain)
        {
            _uxData?.UpdateShards(unitId, gain);
        }
    }

    public virtual void Dispose()
    {
    }

    /// <param name="possessions">Every money, and the items and shards that the player has; all others count as 0.</param>
    protected void SetBaseline(IEnumerable<DropEntry> possessions)
    {
        Exp = 0;
        _drop.Clear();
        _lastValues.Clear();
        foreach (var (id, type, count) in possessions)
        {
            _lastValues[(type, id)] = count;
        }
    }

    // An item that was found and used up on the way, such as a key, is no gain. Money that was spent is.
    private int KeptOf(DropType type, int id) => type == DropType.Inventory ? _lastValues[(type, id)] : int.MaxValue;

    private int? Record(DropType type, int id, int value)
    {
        var gain = value - _lastValues.GetValueOrDefault((type, id));
        _lastValues[(type, id)] = value;
        if (gain < 1)
        {
            return null;
        }

        _drop.Add(new DropEntry(id, type, gain));
        return gain;
    }
}
