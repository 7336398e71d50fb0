using RiziVuder.Data;

namespace Client.Battle;

/// <summary>The results of one battle command, cut into the six parts that are played one after another.</summary>
public sealed class SplitResult
{
    private readonly List<AbilityResult> _passivesBeforeEnd = [];
    private readonly List<AbilityResult> _passivesAfterEnd = [];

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
                    (EndTurn == null ? _passivesBeforeEnd : _passivesAfterEnd).Add(passive);
                    break;
                case BattleTurnResultType.EndTurn:
                    EndTurn = result.OtherTurnResult;
                    break;
            }
        }
    }

    public OtherTurnResult? StartTurn { get; }

    public AbilityResult? Active { get; }

    public OtherTurnResult? Buff { get; }

    public IReadOnlyList<AbilityResult> PassivesBeforeEnd => _passivesBeforeEnd;

    public OtherTurnResult? EndTurn { get; }

    public IReadOnlyList<AbilityResult> PassivesAfterEnd => _passivesAfterEnd;
}
