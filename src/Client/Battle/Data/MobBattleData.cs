using Base;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Battle;

/// <inheritdoc cref="IMobBattleData"/>
public sealed class MobBattleData : MemberBattleData, IMobBattleData
{
    /// <param name="removeMob">Called when the mob flees.</param>
    public MobBattleData(int id, IStateData data, ILogicAPI logic, Action<MobBattleData> removeMob)
        : base(data.BattleState.Data.Value!.Enemies[id], data)
    {
        Id = id;
        StaticData = data.ExplorerState.StaticStatic.Mobs[Member.StaticId];
        Attacks = [.. ListAbilities(id, logic)];
        Subscriptions.Add(Member.Status.Subscribe(status =>
        {
            if (status == UnitBattleStatus.Leave)
            {
                IsLeave = true;
                removeMob(this);
            }
        }));
    }

    public int Id { get; }

    public IMob StaticData { get; }

    public IAblilityBattleData[] Attacks { get; }

    public int Position => Member.Position;

    public bool IsLeave { get; set; }

    // The logic takes all health from a mob that flees; on screen it must not die.
    protected override bool FollowsHealth => !IsLeave;
}
