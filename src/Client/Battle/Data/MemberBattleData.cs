using Base;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using Systems.Common;

namespace Client.Battle;

/// <summary>The base of the unit and mob views: stats, health and buffs.</summary>
public abstract class MemberBattleData : IDisposable
{
    private readonly IStateData _data;
    private readonly ObservableValue<float> _health = new(0);
    private readonly ObservableList<IBuffBattleData> _buffs = new();

    protected MemberBattleData(IMemberBattleDataClient member, IStateData data)
    {
        Member = member;
        _data = data;
        Subscriptions.Add(member.CurrentHp.Subscribe(ShowHealth));
        // A unit that comes back from the reserve has buffs already.
        foreach (var (id, buff) in member.Buffs)
        {
            AddBuff(id, buff);
        }

        Subscriptions.Add(member.Buffs.Changes.Subscribe(OnBuffsChanged));
    }

    public IObservableList<IBuffBattleData> Buffs => _buffs;

    public IObservableValue<float> CurrentHp => _health;

    public int MaxHp => (int)Member.HpMax.Value!.Value;

    public int Stregth => (int)Member.Strength.Value!.Value;

    public int Initiative => (int)Member.Initiative.Value!.Value;

    protected IMemberBattleDataClient Member { get; }

    protected DisposableList Subscriptions { get; } = [];

    protected virtual bool FollowsHealth => true;

    public void Dispose() => Subscriptions.Dispose();

    protected IEnumerable<IAblilityBattleData> ListAbilities(int battleId, ILogicAPI logic) =>
        Member.Abilities.Select(entry => new AbilityBattleData(battleId, entry.Value, _data.UnitsState.StaticStatic.Abilities[entry.Key], logic));

    private void ShowHealth(float health)
    {
        if (FollowsHealth)
        {
            // A character dies at 0. A member with a fraction of a point left must stay on the field, or the battle could never be won.
            _health.Publish(health is > 0 and < 1 ? 1 : (int)health);
        }
    }

    private void AddBuff(int id, IBuffBattleDataClient buff) => _buffs.Add(new BuffBattleData(_data.BattleState.StaticStatic.Buffs[id], buff.CountStack));

    private void OnBuffsChanged(DictionaryChange<int, IBuffBattleDataClient> change)
    {
        var listed = _buffs.FirstOrDefault(buff => buff.StaticData.Id == change.Key);
        if (change.Kind == CollectionChangeKind.Add && listed == null)
        {
            AddBuff(change.Key, change.Value);
        }
        else if (change.Kind == CollectionChangeKind.Remove && listed != null)
        {
            _buffs.Remove(listed);
        }
    }
}
