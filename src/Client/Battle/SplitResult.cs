using RiziVuder.Data;

namespace Client.Battle;

/// <summary>The results of one battle command, cut into the parts that are played one after another.</summary>
public sealed class SplitResult
{
    private readonly List<AbilityResult> _passivesBeforeEnd = [];
    private readonly List<TurnEnd> _ends = [];

    public SplitResult(IEnumerable<BattleTurnResult> results)
    {
        foreach (var result in results)
        {
            switch (result.Type)
            {
                case BattleTurnResultType.StartTurn:
                    StartTurn ??= result.OtherTurnResult;
                    break;
                case BattleTurnResultType.ActiveAbility:
                    Active ??= result.AbilityResult;
                    break;
                case BattleTurnResultType.Buff:
                    Buff ??= result.OtherTurnResult;
                    break;
                case BattleTurnResultType.PassiveAbility when result.AbilityResult is { } passive:
                    (_ends.Count == 0 ? _passivesBeforeEnd : _ends[^1].Passives).Add(passive);
                    break;
                case BattleTurnResultType.EndTurn:
                    _ends.Add(new(result.OtherTurnResult, []));
                    break;
            }
        }
    }

    public OtherTurnResult? StartTurn { get; }

    public AbilityResult? Active { get; }

    public OtherTurnResult? Buff { get; }

    public IReadOnlyList<AbilityResult> PassivesBeforeEnd => _passivesBeforeEnd;

    /// <summary>Usually one. A turn ends again for each wave that falls as it arrives.</summary>
    public IReadOnlyList<TurnEnd> Ends => _ends;
}

/// <summary>An end of turn, and the passives with which newcomers answer it.</summary>
public sealed record TurnEnd(OtherTurnResult? Result, List<AbilityResult> Passives);
