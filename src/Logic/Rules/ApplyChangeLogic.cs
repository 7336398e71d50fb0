/*
 * Runs view updates at once and supports no timed frames. SetMode hands the mode to the manager,
 * whose IsManual flag then decides whether BatchAction runs its callback or throws. The methods
 * that would close or fill a battle or cut-scene frame throw NotSupportedException. The two
 * getters hand over their lists through TakeAll.
 */
using RiziVuder.Data;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Cuts the changes of a command into the frames in which the client shows them.</summary>
[LogicElement(ElementType.Logic)]
public sealed class ApplyChangeLogic(IApplyManager manager)
{
    private readonly List<BattleTurnResult> _battleBatches = [];
    private readonly List<CutSceneResult> _commonBatches = [];

    public static ApplyChangeLogic CreateClient(IApplyManager manager, ContextLogic context) => new(manager);

    public void BatchAbilityInFrame() => throw new NotSupportedException("There are no battles yet");

    public void BatchOtherInFrame() => throw new NotSupportedException("There are no battles yet");

    public void BatchBattle() => throw new NotSupportedException("There are no battles yet");

    public void BatchCutScene(float time) => throw new NotSupportedException("There are no battles yet");

    public void SetAbilityTarget(int target) => throw new NotSupportedException("There are no battles yet");

    public void SetFrameData(FrameAbility frameData) => throw new NotSupportedException("There are no battles yet");

    public void SetOtherData(FrameOther frameData) => throw new NotSupportedException("There are no battles yet");

    public void SetMode(ApplyMode mode) => manager.SetMode(mode);

    public void BatchAction(Action callback)
    {
        // Manual mode expects callbacks to wait for a frame. Throwing before the callback keeps it
        // from running at the wrong time or being lost unnoticed.
        if (manager.IsManual)
        {
            throw new NotSupportedException("There are no frames yet");
        }

        callback();
    }

    public BattleTurnResult[] GetCallbacks() => TakeAll(_battleBatches);

    public CutSceneResult[] GetCutSceneResults() => TakeAll(_commonBatches);

    private static T[] TakeAll<T>(List<T> results)
    {
        // The copy must be made before the clear, or the caller would get an empty array. A second
        // call with nothing added returns an empty array, not null.
        T[] taken = [.. results];
        results.Clear();
        return taken;
    }
}
