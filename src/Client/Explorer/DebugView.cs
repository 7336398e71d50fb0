/*
 * Writes the changes of a wave's mobs and their buffs to the engine log. UpdateWave follows the
 * buffs of the mobs already present and subscribes to the mob list; LogMob then does the same for
 * mobs that arrive later, and LogBuff reports buffs and their stacks. Nothing here changes the
 * battle.
 */
using Base;
using Client.Battle;
using Engine.Loop;
using Systems.Common;

namespace Client.Explorer;

/// <summary>A development aid: <see cref="UpdateWave"/> logs what happens to the mobs of a wave.</summary>
public sealed class DebugView
{
    private readonly DisposableList _disposableBattle = [];

    /// <summary>Does nothing; it is a place for a breakpoint.</summary>
    public void SetExplorerData(ExplorerData data)
    {
    }

    /// <inheritdoc cref="SetExplorerData"/>
    public void SetData(BattleData? data)
    {
    }

    public void UpdateWave(CurrentWave wave)
    {
        // The mobs present now need this loop, since LogMob attaches the buff log only to mobs
        // that arrive through a change.
        foreach (var mob in wave.Mobs)
        {
            FollowBuffs(mob);
        }

        _disposableBattle.Add(wave.Mobs.Changes.Subscribe(LogMob));
    }

    private static void LogMob(ListChange<IMobBattleData> change)
    {
        var (kind, index, mob, old) = change;
        switch (kind)
        {
            case CollectionChangeKind.Replace:
                EngineLog.Log($"Здесь трансфомация моба. То есть id = {index} старый моб id = {old.StaticData.Id} новый моб id = {mob.StaticData.Id}");
                // The new mob brings its own buff list, so it has to be followed separately from
                // the one it replaces.
                FollowBuffs(mob);
                break;
            case CollectionChangeKind.Add:
                EngineLog.Log($"Здесь добавление моба. Id = {index} моб id = {mob.StaticData.Id} position = {mob.Position}");
                FollowBuffs(mob);
                break;
            case CollectionChangeKind.Remove:
                EngineLog.Log($"Здесь удаление моба. Id = {index} position = {mob.Position}");
                break;
        }
    }

    private static void FollowBuffs(IMobBattleData mob) => mob.Buffs.Changes.Subscribe(LogBuff);

    private static void LogBuff(ListChange<IBuffBattleData> change)
    {
        var buff = change.Value;
        switch (change.Kind)
        {
            case CollectionChangeKind.Add:
                EngineLog.Warning($"Добавление бафа. id = {buff.StaticData.Id} count stack =  {buff.CountStack.Value}");
                // Stack counts are followed from the Add change onwards, each buff through its own
                // observable.
                buff.CountStack.Subscribe(count => EngineLog.Log($"Изменение стека бафа. id = {buff.StaticData.Id} count stack =  {count}"));
                break;
            case CollectionChangeKind.Remove:
                EngineLog.Warning($"Удаление бафа. id = {buff.StaticData.Id}");
                break;
            case CollectionChangeKind.Replace:
                // Buff lists are expected to change by Add and Remove only, with stacks reported
                // by CountStack, so a Replace counts as a broken assumption and throws.
                throw new InvalidOperationException("Такого быть не может");
        }
    }
}
