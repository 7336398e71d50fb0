/*
 * Turns the logic's raw state of one battle into observable units, waves and mana. The constructor
 * first takes over the allies present and counts the mobs of all waves, then subscribes to
 * changes, which the private handlers apply. The numbers of live and waiting mobs are not stored
 * but computed from CountEnemies, _goneMobs and the current wave's list, so these three must be
 * kept in step. Dispose ends the subscriptions and the unit and mob objects made here.
 */
using Base;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Systems.Common;

namespace Client.Battle;

/// <summary>Follows the battle that exists when it is created; that battle's first wave must be set.</summary>
public sealed class BattleData : IBattleData, IDisposable
{
    private readonly IStateData _data;
    private readonly ILogicAPI _logic;
    private readonly IBattleStateDataClient _battle;
    private readonly DisposableList _subscriptions = [];
    private readonly ObservableList<IUnitBattleData> _units = new();
    /// <summary>
    /// Starts with an empty wave, so that Listed can be read before StartWave has run and the first
    /// wave adds nothing to _goneMobs.
    /// </summary>
    private readonly ObservableValue<CurrentWave> _wave = new(new CurrentWave(0, []));
    private readonly ObservableValue<int> _mana = new(0);
    private readonly DisposableList _waveMobs = [];

    // Mobs that are no longer listed: those of earlier waves, and those that fled or were removed.
    private int _goneMobs;

    public BattleData(IStateData data, ILogicAPI logic)
    {
        _data = data;
        _logic = logic;
        _battle = data.BattleState.Data.Value ?? throw new InvalidOperationException("There is no battle");
        MaxMana = data.SettingsState.SettingsStatic.PlayerSettings!.ManaMax;
        if (data.ExplorerState.Stages.ContainsKey(data.ExplorerState.StageId.Value))
        {
            var mana = data.ScorersState.GetValuesProperty(data.ScorersState.ManaIdStatic);
            // A null value keeps the last known mana.
            _subscriptions.Add(mana.Subscribe(value => _mana.Value = (int?)value ?? _mana.Value));
        }

        foreach (var (id, member) in _battle.Allies)
        {
            AddUnit(id, member);
        }

        CountEnemies = _battle.StackMobs.Values.Sum(wave => wave.MobData.Count);
        _subscriptions.Add(_battle.Allies.Changes.Subscribe(OnAlliesChanged));
        _subscriptions.Add(_battle.Enemies.Changes.Subscribe(OnEnemiesChanged));
        _subscriptions.Add(_battle.CurrentWave.Subscribe(StartWave));
    }

    public IObservableList<IUnitBattleData> Units => _units;

    public IUnitBattleData? UnitAssist { get; private set; }

    public IObservableValue<CurrentWave> Mobs => _wave;

    public IReadOnlyList<IMob> NextWave => _battle.StackMobs.GetValueOrDefault(_battle.CurrentWave.Value + 1) is { } wave
        ? [.. wave.MobData.Values.Select(mob => _data.ExplorerState.StaticStatic.Mobs[mob.Id])]
        : [];

    public IObservableValue<int> Mana => _mana;

    public int MaxMana { get; }

    public string? Formation => _battle.Formation;

    public string? Description => _battle.Description;

    /// <summary>
    /// With 5 mobs in all, 2 gone and 2 listed, one of them at zero health, this gives 5 - 2 - 1 =
    /// 2, while WaitingEnemies gives 5 - 2 - 2 = 1.
    /// </summary>
    public int LiveEnemies => CountEnemies - _goneMobs - Listed.Count(mob => mob.IsLeave || mob.CurrentHp.Value <= 0);

    public int CountEnemies { get; private set; }

    public int WaitingEnemies => CountEnemies - _goneMobs - Listed.Count;

    private ObservableList<IMobBattleData> Listed => _wave.Value.Members;

    public IAbilityActionInfo GetAbilityActionInfo(int id) => _data.SettingsState.SettingsStatic.AbilityActionInfo[id];

    public IBuff GetBuffInfo(int id) => _data.BattleState.StaticStatic.Buffs[id];

    public void Dispose()
    {
        _subscriptions.Dispose();
        _waveMobs.Dispose();
        _units.Clear();
    }

    private void AddUnit(int id, IMemberBattleDataClient member)
    {
        var unit = new UnitBattleData(id, member, _data, _logic);
        // Keeps the unit until this object is disposed, even if it leaves the battle earlier.
        _subscriptions.Add(unit);
        if (member.Assist.Value)
        {
            UnitAssist = unit;
        }
        else
        {
            _units.Add(unit);
        }
    }

    private void OnAlliesChanged(DictionaryChange<int, IMemberBattleDataClient> change)
    {
        if (change.Kind == CollectionChangeKind.Add)
        {
            AddUnit(change.Key, change.Value);
        }
        else if (change.Kind == CollectionChangeKind.Remove && change.Value.Assist.Value)
        {
            UnitAssist = null;
        }
        else if (change.Kind == CollectionChangeKind.Remove && _units.FirstOrDefault(unit => unit.BattleId == change.Key) is { } removed)
        {
            _units.Remove(removed);
        }
    }

    private void OnEnemiesChanged(DictionaryChange<int, IMemberBattleDataClient> change)
    {
        var listed = Listed.OfType<MobBattleData>().FirstOrDefault(mob => mob.Id == change.Key);
        switch (change.Kind)
        {
            // The mobs of a wave have the lower numbers and are listed when the wave number changes.
            case CollectionChangeKind.Add when change.Key > CountEnemies:
                // The total grows together with the list, which leaves WaitingEnemies unchanged:
                // when mob 6 joins a battle of 5, both rise by one.
                CountEnemies++;
                Listed.Add(CreateMob(change.Key));
                break;
            case CollectionChangeKind.Replace:
                if (listed != null)
                {
                    listed.Dispose();
                    // Bypasses RemoveMob, since the replacement takes over this mob's place in the
                    // total and _goneMobs must not grow.
                    Listed.Remove(listed);
                }

                Listed.Add(CreateMob(change.Key));
                break;
            // A mob that has already left the list through its RemoveMob callback is not found
            // here, so it is not counted as gone twice.
            case CollectionChangeKind.Remove when listed != null:
                listed.Dispose();
                RemoveMob(listed);
                break;
        }
    }

    private void RemoveMob(MobBattleData mob)
    {
        _goneMobs++;
        Listed.Remove(mob);
    }

    private void StartWave(int number)
    {
        // Must come before _wave is replaced, because Listed reads the current wave. Mobs removed
        // earlier are already in _goneMobs and no longer listed, so none is counted twice.
        _goneMobs += Listed.Count;
        _waveMobs.Dispose();
        _wave.Value = new CurrentWave(number, _battle.Enemies.Keys.Select(CreateMob));
    }

    private MobBattleData CreateMob(int id)
    {
        var mob = new MobBattleData(id, _data, _logic, RemoveMob);
        _waveMobs.Add(mob);
        return mob;
    }
}
