using Base;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Battle;

/// <inheritdoc cref="IBuffBattleData"/>
public sealed class BuffBattleData : IBuffBattleData, IDisposable
{
    private readonly IDisposable? _subscription;

    /// <summary>A buff on a battle member.</summary>
    public BuffBattleData(IBuff staticData, IObservableValue<int> countStack)
    {
        StaticData = staticData;
        CountStack = countStack;
    }

    /// <summary>A buff on the whole team; no value counts as no stacks.</summary>
    public BuffBattleData(IBuff staticData, IObservableValue<int?> countStack)
    {
        var stacks = new ObservableValue<int>(0);
        StaticData = staticData;
        CountStack = stacks;
        _subscription = countStack.Subscribe(count => stacks.Value = count ?? 0);
    }

    public IBuff StaticData { get; }

    public IReadOnlyList<BuffType> BuffTypes => [.. StaticData.BuffType.Values.Select(type => (BuffType)type)];

    public IObservableValue<int> CountStack { get; }

    public void Dispose() => _subscription?.Dispose();
}
