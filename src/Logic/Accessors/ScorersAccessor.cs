using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Accessors;

/// <summary>The way of the rules to the counters and moneys.</summary>
[LogicElement(ElementType.Accessor)]
public sealed class ScorersAccessor
{
    public IScorersState State { get; set; } = null!;

    [Query]
    public IScorerStatic Static { get; set; } = null!;

    [Query]
    public int StaminaId => FindId("stamina");

    [Query]
    public int ExpId => FindId("exp");

    [Query]
    public int ManaId => FindId("mana");

    [Query]
    public IScorer? GetScorer(string argKey) => Static.Scorers.Values.FirstOrDefault(scorer => scorer.Label == argKey);

    private int FindId(string label) =>
        GetScorer(label)?.Id ?? throw new InvalidOperationException($"The design data has no scorer with the label \"{label}\"");
}
