using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Data;

/// <summary>What one phase of a battle turn shows: an ability, or the frames of any other phase.</summary>
public sealed class BattleTurnResult
{
    public BattleTurnResultType Type;
    public AbilityResult? AbilityResult;
    public OtherTurnResult? OtherTurnResult;
}

public sealed class AbilityResult
{
    public int AbilityId;
    public int OwnerId;

    /// <summary>The first target that the ability affected.</summary>
    public int? MainTarget;

    /// <summary>In playing order.</summary>
    public FrameAbility[] Frames = [];

    /// <summary>The index among the turn's results.</summary>
    public int Index;

    public override string ToString() =>
        $"Index = {Index} AbilityId = {AbilityId} OwnerId = {OwnerId} MainTarget = {MainTarget}Frames = \n{string.Join('\n', (object[])Frames)}";
}

public sealed class OtherTurnResult
{
    /// <inheritdoc cref="AbilityResult.Index"/>
    public int Index;

    /// <inheritdoc cref="AbilityResult.Frames"/>
    public FrameOther[] Frames = [];

    public override string ToString() => $"Index = {Index}Frames = \n{string.Join('\n', (object[])Frames)}";
}

/// <summary>One timed frame of an ability and the view updates applied in it.</summary>
public sealed class FrameAbility
{
    public int ParentIndex;
    public int Index;

    /// <summary>The phase that the frame belongs to.</summary>
    public BattleTurnResultType ResultType;

    public bool FamiliarAnimStart;

    /// <summary>Seconds since the result began; never less than in the frame before.</summary>
    public float Time;

    /// <summary>The scene object or effect that the frame shows.</summary>
    public string? OrvanId;

    public HashSet<int> AdditionalTarget = [];

    /// <summary>How many seconds the projectile flies.</summary>
    public float? ShellDuration;

    /// <summary>The next turn starts after this frame, while the ability is still playing.</summary>
    public bool Turnover;

    public List<Action> Actions = [];

    public void Execute()
    {
        if (Logger.TakesImmediately(LogLogicType.Trace))
        {
            Logger.TraceImmediately($"Execute frame ability:  {this}");
        }

        FrameActions.RunAll(Actions);
    }

    internal string DescribeWithPhase() => $"Type = {ResultType} {this}";

    public override string ToString() =>
        $"Index = {ParentIndex}.{Index}, Time = {ChangeText.Of(Time)}, Turnmover = {Turnover}, "
        + $"FamiliarAnimStart = {FamiliarAnimStart}, ShellDuration = {ChangeText.Of(ShellDuration)}, OrvanId = {OrvanId}, "
        + $"AdditionalTargets = {string.Join('\n', AdditionalTarget)}";
}

/// <summary>One timed frame of a non-ability phase and the view updates applied in it.</summary>
public sealed class FrameOther
{
    /// <inheritdoc cref="FrameAbility.ResultType"/>
    public BattleTurnResultType ResultType;
    public int ParentIndex;
    public int Index;

    /// <inheritdoc cref="FrameAbility.Time"/>
    public float Time;

    public List<Action> Actions = [];

    public void Execute()
    {
        if (Logger.TakesImmediately(LogLogicType.Trace))
        {
            Logger.TraceImmediately($"Execute frame ability {this}");
        }

        FrameActions.RunAll(Actions);
    }

    internal string DescribeWithPhase() => $"Type = {ResultType} {this}";

    public override string ToString() => $"Index = {ParentIndex}.{Index}, Time = {ChangeText.Of(Time)}";
}

/// <summary>One step of a cut-scene and the view updates applied in it.</summary>
public sealed class CutSceneResult
{
    public List<Action> Actions = [];
    public int Index;
    public float Time;

    public void Execute()
    {
        Logger.InfoImmediately($"Execute common:  {this}");
        FrameActions.RunAll(Actions);
    }

    public override string ToString() => $"Index = {Index}, Time = {ChangeText.Of(Time)}";
}
