using Client.Explorer;
using Client.Framework.App;
using Client.Hud;
using Client.Personages;
using Client.Scenes;
using Engine.Loop;
using Engine.Objects;
using RiziVuder.Data;
using static Client.Scenes.CoroutineTaskManager;

namespace Client.Battle;

// The turn loop: each turn sends one command, queues its results and ends by moving the initiative queue, which starts the next.
public sealed partial class BattleController
{
    private readonly List<Refusal> _refusals = [];
    private TurnStep _turn;

    private enum TurnStep
    {
        None,

        /// <summary>The player may choose an ability and a target.</summary>
        Choosing,

        /// <summary>The turn needs no input: it waits for the field to settle or for a mob to act, or plays its results.</summary>
        Running,
    }

    public AbilityType SelectedAbility { get; private set; }

    public (bool inProgress, bool isUnit) CurrentTurn { get; private set; }

    public int TurnCount { get; private set; }

    private AbstractPersonage? CurrentMember =>
        Initiative.Current.isUnit ? Units.CurrentTeam.WithId(Initiative.Current.id) : Enemies.CurrentTeam.WithId(Initiative.Current.id);

    /// <summary>The mobs without those that are running away.</summary>
    private static List<AbstractMob> Foes => [.. Enemies.CurrentTeam.Where(mob => !mob.RequireModule<IParametersModule>().IsLeave)];

    // The run may end in the middle of a turn, which drops the battle before the scene goes.
    private bool IsFighting => _phase == BattleStateType.Active && _api.ExplorerData.IsBattle;

    public void ChangeAbilityType(AbilityType abilityType)
    {
        if (_turn == TurnStep.Choosing && abilityType != SelectedAbility && CurrentMember is { } unit)
        {
            ClearMarks();
            SelectAbility(unit, abilityType);
            MarkMobsForUnit(unit);
            SayIfHealthy(unit, "explore_heal_nobody", Units.CurrentTeam);
        }
    }

    private void ClearMarks()
    {
        Members.ForEach(member => member.GetModule<ISelectionModule>()?.CanBeSelected(false));
        Enemies.AOESelection(false);
        Units.AOESelection(false);
        _refusals.ForEach(IIC.Get<IInputController>().UnregisterITap);
        _refusals.Clear();
    }

    private static bool MemberCanMove(AbstractPersonage member) => !member.HasBuff(BuffType.Stun);

    private static bool MemberCanMarked(AbstractPersonage member) => !member.HasBuff(BuffType.Invisible);

    private static List<AbstractMob> MemberMustBeSelected() => Foes.FindAll(mob => mob.HasBuff(BuffType.Taunt));

    /// <summary>Taunting mobs draw all single attacks; invisible ones are excluded unless all mobs are invisible.</summary>
    private static IEnumerable<AbstractPersonage> GetAttackableMobs()
    {
        var mobs = Foes;
        var taunting = MemberMustBeSelected();
        List<AbstractMob> visible = [.. mobs.Where(MemberCanMarked)];
        return taunting.Count > 0 ? taunting : visible.Count > 0 ? visible : mobs;
    }

    private IAblilityBattleData? GetSelectedAbility(AbstractPersonage unit) => unit.RequireModule<IAbilityModule>().GetAbility(SelectedAbility);

    /// <summary>Starts the current mover's turn, or offers it again if the player is still choosing.</summary>
    private void MarkBattleMembers()
    {
        if (_isPaused || !IsFighting || _turn == TurnStep.Running)
        {
            return;
        }

        Trace($"<MarkBattleMembers> [isUnit = {Initiative.Current.isUnit}, {Initiative.Current.id}]");
        _turn = TurnStep.Running;
        ClearMarks();

        // A mob's pause may overlap the end of the last ability, but the player chooses only once all characters are idle.
        if (Initiative.Current.isUnit)
        {
            _tasks.AddTask(WaitForAbilitiesToEnd());
        }

        _tasks.AddTask(WaitForAllUnitAndMobsActionComplete(), () =>
        {
            if (!IsFighting)
            {
                return;
            }

            CurrentMember?.GetModule<IEffectModule>()?.Prepare();
            switch (CurrentMember)
            {
                case AbstractUnit unit when !MemberCanMove(unit):
                    UseAbilityWhenCantMove(unit);
                    break;
                case AbstractUnit unit:
                    OfferTurn(unit);
                    break;
                case AbstractMob mob:
                    AISelectedTarget(mob);
                    break;
                default:
                    // The mover has left the field since the queue advanced.
                    Initiative.Remove(Initiative.Current.id);
                    CloseTurn();
                    break;
            }
        });
    }

    /// <summary>Members may come and go while the player is choosing, but only through the developer tools.</summary>
    private void OfferTurnAgain()
    {
        if (_turn == TurnStep.Choosing)
        {
            _turn = TurnStep.None;
            MarkBattleMembers();
        }
    }

    private void CloseTurn()
    {
        RestorePersonagesUI();
        _turn = TurnStep.None;
        TurnCount++;
        Initiative.Update();
    }

    private void UpdateTurn(bool inProgress, bool isUnit)
    {
        CurrentTurn = (inProgress, isUnit);
        UI.UpdateForBattleTurn();
        Members.ForEach(member => member.GetModule<IBattleModule>()?.UpdateBattleTurn());
    }

    private void OfferTurn(AbstractPersonage unit)
    {
        _turn = TurnStep.Choosing;
        SelectAbility(unit, AbilityType.BaseAttack);
        UpdateTurn(inProgress: false, isUnit: true);
        MarkMobsForUnit(unit);
    }

    private void SelectAbility(AbstractPersonage unit, AbilityType type)
    {
        SelectedAbility = type;
        Trace($"selected ability changed [{type}]");
        var ability = GetSelectedAbility(unit);
        var preview = ability == null ? null : _api.BattleCommands.CalculateResultAbility(Initiative.Current.id, ability.Id, IBattleCommands.NoTarget);
        foreach (var member in Members)
        {
            member.GetModule<IPersonageUIModel>()?.UpdatePrecalculateHealth(preview?.GetValueOrDefault(member.GetId()!.Value) ?? 0);
        }

        UI.UpdateForSelectedAbility();
        unit.GetModule<IFamiliarModule>()?.Show(ability?.Ability.HasFamiliar == true);
    }

    private void MarkMobsForUnit(AbstractPersonage unit)
    {
        switch (GetSelectedAbility(unit)?.Target)
        {
            case TargetActivationType.Owner:
                Mark([unit], isArea: false);
                break;
            case TargetActivationType.Ally:
                Mark(Units.CurrentTeam, isArea: false);
                break;
            case TargetActivationType.Enemy:
                Mark(GetAttackableMobs(), isArea: false);
                break;
            case TargetActivationType.AllAllies:
                Mark(Units.CurrentTeam, isArea: true);
                Units.AOESelection(true, () => UserSelectedTarget(null));
                break;
            case TargetActivationType.AllEnemies:
                Mark(Foes, isArea: true);
                Enemies.AOESelection(true, () => UserSelectedTarget(null));
                break;
        }

        void Mark(IEnumerable<AbstractPersonage> targets, bool isArea)
        {
            List<AbstractPersonage> marked = [.. targets];
            foreach (var target in marked)
            {
                target.GetModule<ISelectionModule>()?.CanBeSelected(true, isArea, () => UserSelectedTarget(isArea ? null : target));
            }

            // The preview covers every member; on those that cannot be chosen it would look like an area attack.
            List<AbstractPersonage> others = [.. Members.Except(marked)];
            others.ForEach(member => member.GetModule<IPersonageUIModel>()?.UpdatePrecalculateHealth(0));
            _refusals.AddRange(others.Select(member => new Refusal(member)));
            _refusals.ForEach(IIC.Get<IInputController>().RegisterITap);
        }
    }

    private void UserSelectedTarget(AbstractPersonage? selected)
    {
        if (_isPaused || !IsFighting || _turn != TurnStep.Choosing || CurrentMember is not { } unit || GetSelectedAbility(unit) is not { } ability)
        {
            return;
        }

        if (selected != null)
        {
            SayIfHealthy(selected, "explore_heal_fine", [selected]);
        }

        _turn = TurnStep.Running;
        ClearMarks();
        UpdateTurn(inProgress: true, isUnit: true);
        var targetId = selected?.GetId() ?? IBattleCommands.NoTarget;
        var results = new SplitResult(_api.BattleCommands.ExecuteUnitAbility(Initiative.Current.id, ability.Id, targetId));
        if (results.Active is { } active)
        {
            PlayTurn(results, unit, selected ?? FindMember(active.MainTarget), ability);
            return;
        }

        // The logic has refused the ability, so the player chooses again.
        PlayTurnWithoutAnimation(results, () =>
        {
            _turn = TurnStep.None;
            MarkBattleMembers();
        });
    }

    /// <summary>Says why the selected healing shows no number. It may still be of use at full health, if it takes off a harmful buff.</summary>
    private void SayIfHealthy(AbstractPersonage speaker, string label, IReadOnlyList<AbstractPersonage> targets)
    {
        if (GetSelectedAbility(CurrentMember!)?.Influence is [InfluenceType.Heal] && targets.All(target => target.GetModule<IHealthModule>() is { } health
            && health.CurrentHealth >= health.MaxHealth
            && target.GetModule<IBuffModule>()?.Buffs.Any(entry => entry.Buff.StaticData.Influence == InfluenceBuffType.Negative) != true))
        {
            speaker.GetModule<IPersonageUIModel>()?.ShowBubble(IIC.Get<IUXData>().GetText(label).text ?? "");
        }
    }

    private void UseAbilityWhenCantMove(AbstractUnit unit)
    {
        var id = Initiative.Current.id;
        Trace($"<UseAbilityWhenCantMove> [{id}]");
        unit.RequireModule<IViewModule>().Backlight();
        PlayLostTurn(new SplitResult(_api.BattleCommands.ExecuteUnitAbility(id, IBattleCommands.NoAbility, IBattleCommands.NoTarget)));
    }

    private void AISelectedTarget(AbstractMob mob)
    {
        UpdateTurn(inProgress: false, isUnit: false);
        mob.RequireModule<IViewModule>().Backlight();
        var pause = MemberCanMove(mob) ? _api.ExplorerData.Game.WaitTimeBeforeMobMove / CurrentSpeed : 0;
        _tasks.AddTask(Wait.Seconds(pause));
        _tasks.AddTask(WaitForAbilitiesToEnd(), () =>
        {
            if (!IsFighting)
            {
                return;
            }

            if (CurrentMember != mob)
            {
                // It has been taken off the field during the pause.
                CloseTurn();
                return;
            }

            UpdateTurn(inProgress: true, isUnit: false);
            var canMove = MemberCanMove(mob);
            var results = new SplitResult(_api.BattleCommands.ExecuteMobAttack(Initiative.Current.id));
            if (!canMove)
            {
                PlayLostTurn(results);
            }
            else if (results.Active is { } active && FindMobAbility(mob, active.AbilityId) is { } ability)
            {
                PlayTurn(results, mob, FindMember(active.MainTarget), ability);
            }
            else
            {
                PlayTurnWithoutAnimation(results, CloseTurn);
            }
        });
    }

    private static IAblilityBattleData? FindMobAbility(AbstractMob mob, int abilityId)
    {
        var abilities = mob.RequireModule<IAbilityModule>();
        var ability = abilities.GetAbility(abilityId);
        if (ability == null)
        {
            ErrorUtility.SendError(abilities.Count == 0
                ? $"[Battle Controller]: mob [{mob.GetId()} / {mob.Object.Name}] has no abilities configured"
                : $"[Battle Controller]: no ability with type [{abilityId}] was found for mob [{mob.GetId()}]");
        }

        return ability;
    }

    /// <summary>
    /// The ability plays beside the queue, which waits for its turn-over: the first frame marked so, or else the ability's end.
    /// So the rest of the turn runs exactly once, however the ability is played.
    /// </summary>
    private void PlayTurn(SplitResult results, AbstractPersonage owner, AbstractPersonage? target, IAblilityBattleData ability)
    {
        var active = results.Active!;
        var isTurnedOver = false;

        // Later phases must not change the views before the ability's last frame has, even if an earlier frame is the turn-over.
        var hasFramesLeft = active.Frames.Length > 0;
        active.Frames.LastOrDefault()?.Actions.Add(() => hasFramesLeft = false);

        _tasks.AddTask(HandleStartTurnResult(results.StartTurn), () =>
            _tasks.AddTask(UseAbility(owner, target, ability, active, () => isTurnedOver = true), Finish, Priority.RunOutQueue));
        _tasks.AddTask(Wait.Until(() => isTurnedOver && !hasFramesLeft));

        // A buff that hurts or heals its bearer shows that once the bearer is back in its place.
        if (owner.GetModule<IBuffModule>()?.Buffs.Any(entry => entry.Buff.StaticData.Impact != null) == true)
        {
            _tasks.AddTask(WaitForAbilitiesToEnd());
        }

        PlayRestOfTurn(results, CloseTurn);

        void Finish()
        {
            isTurnedOver = true;
            hasFramesLeft = false;
        }
    }

    /// <summary>The pause shows whose turn it was, and what the buff that took it looks like.</summary>
    private void PlayLostTurn(SplitResult results) =>
        PlayTurnWithoutAnimation(results, () => _tasks.AddTask(Wait.Seconds(_api.ExplorerData.Game.WaitTimeWhenMobCantMove), CloseTurn));

    private void PlayTurnWithoutAnimation(SplitResult results, Action onPlayed)
    {
        _tasks.AddTask(HandleStartTurnResult(results.StartTurn), () => ExecuteAtOnce(results.Active));
        PlayRestOfTurn(results, onPlayed);
    }

    private void PlayRestOfTurn(SplitResult results, Action onPlayed)
    {
        _tasks.AddTask(HandleBuffAbilityResult(results.Buff));
        _tasks.AddTask(HandlePassiveAbilityResult(results.PassivesBeforeEnd));
        _tasks.AddTask(WaitForAllUnitAndMobsActionComplete(), RestorePersonagesUI);
        _tasks.AddTask(HandleEnds(results.Ends), onPlayed);
    }

    /// <summary>Answers a press on a character that the selected ability can't be used on.</summary>
    private sealed class Refusal(AbstractPersonage member) : ITap
    {
        // Behind every target: a press on overlapping figures chooses.
        public int GetSortingOrder() => int.MinValue;

        public SceneObject GetGameObjectInstance() => member.Object;

        public void Tap()
        {
            member.GetModule<IBattleModule>()?.Refuse();
            member.Object.Scene.GetAll<TargetMark>().ForEach(mark => mark.Flash());
        }
    }
}
