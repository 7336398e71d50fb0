using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Simulation.Battles;

/// <summary>
/// The battles of one context, the real one or a sandbox, with what the client adds to the rules: whose turn it is, and which members can
/// be chosen.
/// </summary>
public sealed class Battlefield
{
    private readonly InternalAccessors _rules;
    private readonly BattleLogic _logic;
    private readonly ScorersLogic _scorers;
    private readonly Action<Action<ICommands>> _send;
    private readonly Random _random;
    private TurnOrder? _order;

    /// <param name="random">Decides ties of the turn order.</param>
    public Battlefield(InternalAccessors rules, InternalAdditionalLogics logics, Action<Action<ICommands>> send, Random random)
    {
        _rules = rules;
        _logic = logics.BattleLogic;
        _scorers = logics.ScorersLogic;
        _send = send;
        _random = random;
        logics.ImpactController.RegisterImpact<IIUnitmpactInit>(ImpactType.ImpUnitInit, (impact, context) =>
            _order?.Shift(context!.TargetData!.TargetId, rules.FormulaController.CalculateWhole(impact.Value, context)));
    }

    public IBattleStateData Battle => _rules.BattleAccessor.State.Data!;

    public bool IsRunning => Battle.Status == BattleStatus.Running;

    /// <summary>The member whose turn it is.</summary>
    public int Acting { get; private set; }

    public bool IsFoesTurn => Battle.Enemies.ContainsKey(Acting);

    public bool IsStunned => _rules.BattleAccessor.HasStan(Acting);

    public long Mana => _scorers.GetScorer(_rules.ScorersAccessor.ManaId, _rules.ExplorerAccessor.CurrentStage);

    public void Start()
    {
        _order = new(_rules.BattleAccessor, _random);
        _send(commands => commands.StartBattle(null));
        Advance();
    }

    /// <summary>Takes over the turn order of a battle that this context's state has followed.</summary>
    public void Continue(Battlefield other)
    {
        _order = new(_rules.BattleAccessor, _random, other._order!);
        Acting = other.Acting;
    }

    /// <summary>Plays the turn of the player's unit that acts now.</summary>
    public void Play(Move move)
    {
        _send(commands => commands.ExecuteUnitAbility(Acting, move.TargetId, move.Ability?.Id ?? 0));
        Advance();
    }

    public void PlayFoe()
    {
        _send(commands => commands.ExecuteMobAbility(Acting));
        Advance();
    }

    /// <summary>Returns everything that the unit may do if it is its turn.</summary>
    public List<Move> FindMoves(int unitId)
    {
        if (_rules.BattleAccessor.HasStan(unitId))
        {
            return [Move.Pass];
        }

        List<Move> moves = [];
        foreach (var ability in _logic.GetAbilities(unitId))
        {
            if (ability.Activation!.Type != TriggerType.TriggerManual || !_logic.HasExecuteAbility(unitId, ability.Id) || !_logic.CanPay(unitId, ability.Id))
            {
                continue;
            }

            foreach (var target in FindTargets(unitId, ability.Activation.Target))
            {
                moves.Add(new(ability, target));
            }
        }

        return moves;
    }

    /// <summary>Returns 0 for a fallen or absent member, and for <see cref="Move.NoTarget"/>.</summary>
    public float GetHealth(int id) => _rules.BattleAccessor.GetMember(id) is { Status: UnitBattleStatus.Live } member ? member.CurrentHp : 0;

    /// <summary>Returns a foe as it would enter the battle now.</summary>
    public IMemberBattleData CreateFoe(int kind) => _logic.CreateBattleMob(kind, position: 0, isAssist: false);

    private void Advance()
    {
        if (IsRunning)
        {
            Acting = _order!.Advance();
        }
    }

    private int[] FindTargets(int unitId, TargetActivationType target) => target switch
    {
        TargetActivationType.Owner => [unitId],
        TargetActivationType.Ally => _rules.BattleAccessor.LiveAllies,
        TargetActivationType.Enemy => FindAttackable(),
        _ => [Move.NoTarget],
    };

    /// <summary>Taunting foes draw all single attacks; invisible ones can't be chosen unless all are invisible.</summary>
    private int[] FindAttackable()
    {
        var battle = _rules.BattleAccessor;
        var foes = battle.LiveEnemies;
        var taunting = Array.FindAll(foes, id => battle.HasBuff(id, BuffType.Taunt));
        if (taunting.Length > 0)
        {
            return taunting;
        }

        var visible = Array.FindAll(foes, id => !battle.HasBuff(id, BuffType.Invisible));
        return visible.Length > 0 ? visible : foes;
    }
}
