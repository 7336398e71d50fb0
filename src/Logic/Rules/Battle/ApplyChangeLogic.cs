using RiziVuder.Data;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>
/// Splits a command's view updates into timed frames, which the client plays with its animations. In a battle the frames are grouped by
/// turn phase; elsewhere they form one sequence. The sandbox has no views and keeps no frames.
/// </summary>
[LogicElement(ElementType.Logic)]
public sealed class ApplyChangeLogic(IApplyManager manager, ContextLogic context, LogicData data)
{
    private readonly List<BattleTurnResult> _battleBatches = [];
    private readonly List<CutSceneResult> _commonBatches = [];
    private readonly List<FrameAbility> _frames = [];
    private readonly List<FrameOther> _framesOther = [];

    // The frames currently being filled.
    private FrameAbility? _frame;
    private float _frameTime;
    private FrameOther _frameOther = new();
    private CutSceneResult _common = new();
    private int? _mainTarget;

    // Allocated lazily: most ability frames are supplied by a script with their own data.
    private FrameAbility Frame => _frame ??= new() { Time = _frameTime };

    public static ApplyChangeLogic CreateClient(IApplyManager manager, ContextLogic context, LogicData data) => new(manager, context, data);

    public void SetMode(ApplyMode mode) => manager.SetMode(mode);

    /// <summary>Resets for a new turn. Frames left unread by a failed turn hold view updates, which are applied now.</summary>
    public void StartBattleTurn()
    {
        _mainTarget = null;
        if (_battleBatches.Count + _frames.Count + _framesOther.Count + _frameOther.Actions.Count == 0 && _frame == null)
        {
            return;
        }

        List<Action> late =
        [
            .. _battleBatches.SelectMany(result => result.AbilityResult != null
                ? result.AbilityResult.Frames.SelectMany(frame => frame.Actions)
                : result.OtherTurnResult!.Frames.SelectMany(frame => frame.Actions)),
            .. _framesOther.Append(_frameOther).SelectMany(frame => frame.Actions),
            .. _frames.Append(Frame).SelectMany(frame => frame.Actions),
        ];
        _battleBatches.Clear();
        _framesOther.Clear();
        _frames.Clear();
        _frameOther = new();
        (_frame, _frameTime) = (null, 0);
        FrameActions.RunAll(late);
    }

    /// <summary>The first target becomes the main target; later ones are secondary.</summary>
    public void SetAbilityTarget(int target)
    {
        if (_mainTarget == null)
        {
            _mainTarget = target;
        }
        else
        {
            Frame.AdditionalTarget.Add(target);
        }
    }

    /// <summary>Closes the running ability's frame; the next frame starts at the same time.</summary>
    public void BatchAbilityInFrame()
    {
        if (data.IsEmulate)
        {
            return;
        }

        var frame = Frame;
        (frame.ParentIndex, frame.Index, frame.ResultType) = (_battleBatches.Count, _frames.Count, context.TurnType);
        frame.Actions.Add(manager.Batch(frame.DescribeWithPhase));
        _frames.Add(frame);
        (_frame, _frameTime) = (null, frame.Time);
    }

    /// <summary>Continues in a frame supplied by the caller. Call it right after closing the previous frame.</summary>
    public void SetFrameData(FrameAbility frameData)
    {
        if (_frames.Count > 0)
        {
            frameData.Time = GetTimeAfter(_frames[^1].Index, _frames[^1].Time, frameData.Time);
        }

        _frame = frameData;
    }

    /// <summary>Closes the result of an ability.</summary>
    public void BatchBattleAbility(int ownerId, int abilityId)
    {
        if (!context.IsAbilityPhase)
        {
            throw new InvalidOperationException($"Invalid write type AbilityResult. TurnType = {context.TurnType}");
        }

        if (data.IsEmulate)
        {
            return;
        }

        BatchAbilityInFrame();
        _battleBatches.Add(new()
        {
            Type = context.TurnType,
            AbilityResult = new()
            {
                Index = _battleBatches.Count,
                OwnerId = ownerId,
                MainTarget = _mainTarget,
                AbilityId = abilityId,
                Frames = [.. _frames],
            },
        });
        _mainTarget = null;
        _frameTime = 0;
        _frames.Clear();
    }

    /// <summary>Closes the frame of a phase without abilities; the next one begins at 0.</summary>
    public void BatchOtherInFrame()
    {
        if (data.IsEmulate)
        {
            return;
        }

        var frame = _frameOther;
        (frame.ParentIndex, frame.Index, frame.ResultType) = (_battleBatches.Count, _framesOther.Count, context.TurnType);
        frame.Actions.Add(manager.Batch(frame.DescribeWithPhase));
        _framesOther.Add(frame);
        _frameOther = new();
    }

    /// <inheritdoc cref="SetFrameData"/>
    public void SetOtherData(FrameOther frameData)
    {
        if (_framesOther.Count > 0)
        {
            frameData.Time = GetTimeAfter(_framesOther[^1].Index, _framesOther[^1].Time, frameData.Time);
        }

        _frameOther = frameData;
    }

    /// <summary>Closes the result of a phase without abilities.</summary>
    public void BatchBattle()
    {
        if (context.IsAbilityPhase)
        {
            throw new InvalidOperationException($"Invalid write type OtherTurnResult. TurnType = {context.TurnType}");
        }

        if (data.IsEmulate)
        {
            return;
        }

        BatchOtherInFrame();
        _battleBatches.Add(new()
        {
            Type = context.TurnType,
            OtherTurnResult = new() { Index = _battleBatches.Count, Frames = [.. _framesOther] },
        });
        _framesOther.Clear();
    }

    /// <summary>Closes a cut-scene step; the next one starts after <paramref name="time"/> seconds.</summary>
    public void BatchCutScene(float time)
    {
        if (data.IsEmulate)
        {
            return;
        }

        var result = _common;
        result.Index = _commonBatches.Count;
        result.Actions.Add(manager.Batch(result.ToString));
        _commonBatches.Add(result);
        _common = new() { Time = time };
    }

    /// <summary>Runs the callback with the rules' current changes: immediately, or when their frame is played.</summary>
    [ClientAPI]
    public void BatchAction(Action callback)
    {
        if (!manager.IsManual)
        {
            callback();
            return;
        }

        var actions = !context.BattleMode ? _common.Actions : context.IsAbilityPhase ? Frame.Actions : _frameOther.Actions;
        actions.Add(callback);
    }

    /// <summary>Returns the battle results produced since the last call.</summary>
    [ClientAPI]
    public BattleTurnResult[] GetCallbacks() => TakeAll(_battleBatches);

    /// <summary>Returns the cut-scene steps produced since the last call.</summary>
    [ClientAPI]
    public CutSceneResult[] GetCutSceneResults() => TakeAll(_commonBatches);

    private float GetTimeAfter(int lastIndex, float lastTime, float time)
    {
        if (lastTime <= time)
        {
            return time;
        }

        Logger.Error(
            $"last frame = ({lastIndex}:{ChangeText.Of(lastTime)}) time more new frame time ({ChangeText.Of(time)}). "
            + $"The time of the new frame will be replaced with value =  {ChangeText.Of(lastTime)}",
            this);
        return lastTime;
    }

    private static T[] TakeAll<T>(List<T> results)
    {
        T[] taken = [.. results];
        results.Clear();
        return taken;
    }
}
