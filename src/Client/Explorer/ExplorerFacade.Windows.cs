/*
 * Covers the stage with windows, popups, activations and action scenes, and gives it back by
 * sending activation states through Controller. Leaving, modal windows and activations run as
 * coroutines on the game loop, so callers learn the outcome only through a callback. Two shared
 * fields order them: _runningActivations holds a leave request back until the activations have
 * ended, and _leaving is the newest request, which ShowOverStage checks before uncovering the
 * stage. Init must run first, because it supplies _afterRun and the screen model for the popups.
 */
using System.Numerics;
using Client.Flow;
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Screens.Explorer;
using Client.Screens.Meta;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using Statistic;
using Systems.Transitions;

namespace Client.Explorer;

// The operations that suspend the player's control of the stage: leaving, popups, activations and action scenes.
public sealed partial class ExplorerFacade
{
    private IBaseYieldScenario _afterRun = null!;
    /// <summary>
    /// The newest leave request, or null while none is pending. Leave compares it with its own
    /// scenario to notice that it has been replaced.
    /// </summary>
    private EndExplorerScenario? _leaving;
    /// <summary>
    /// A counter rather than a flag, because activations can overlap: with two running, a leave
    /// request goes on only after both have ended.
    /// </summary>
    private int _runningActivations;

    // Who won the last battle against the team.
    private IMob? _victor;

    public void LeaveExplorer(LeaveCode force, Action? noCallback)
    {
        // A pending stage completion or final request can't be replaced; the new request is
        // dropped and its noCallback doesn't run. Otherwise the newer one wins: AllDead closes a
        // pending Cancel that isn't final and takes its place.
        if (_leaving is { Code: LeaveCode.CompleteStage } or { IsFinal: true })
        {
            return;
        }

        // Only the first request covers the stage; a replacement finds it covered already, and the
        // surviving request sends the one HideGui in OnFinished.
        if (_leaving == null)
        {
            Controller.SetActivationState(ActivationState.ShowGui);
        }

        Controller.IsLeaving = true;
        _leaving?.SetClose();
        var stageId = _explorerData.RoomData.CurrentStage.Id;
        _leaving = new EndExplorerScenario(force, stageId, _afterRun, _victor);
        _loop.Start(Leave(_leaving, stageId, noCallback));
    }

    public void LeaveBattle(Action<bool>? callback)
    {
        var window = _gui.GetData<BattleEndModel>();
        window.Model.Init(_battleData?.LiveEnemies ?? 0);
        _loop.Start(ShowOverStage(window, () => callback?.Invoke(window.Model.Result)));
    }

    public void ShowWindow(ExplorerWindow state, Vector3 position, Action? callback) => BeginPopup().SetTooltipData(state, position);

    public void ShowUnitInfo(int unitId, Vector3 position, Action? callback)
    {
        // Before a prepared battle begins and after it has been decided, the members on the field lack the values that a panel shows.
        if (!_explorerData.HasBattle || _explorerData.IsBattle)
        {
            BeginPopup().SetDetailedData(unitId, position);
        }
    }

    public void ShowAbility(int unitId, int abilityId, Vector3 position, AbilityShowType type, Action? callback) =>
        BeginPopup().SetAbilityTooltipData(unitId, abilityId, position, type);

    public void ShowStamina(Action? callback)
    {
        var window = _gui.GetData<InfoMoneyModel>();
        window.Model.SetStamina(isShort: false);
        _loop.Start(ShowOverStage(window, callback));
    }

    public void InteractiveActivation(int id, ActivationTriggerType type, Action<InveractiveViewData> callback)
    {
        var activations = _explorerData.InteractiveObjects[id].Activations;
        // Sorted and fixed before the first command runs, so a command that changes the conditions
        // doesn't alter the list. Matching keys 2 and 0 run as 0, then 2.
        List<int> automatic = [.. activations.Where(entry => RunsAutomatically(entry.Value, type)).Select(entry => entry.Key).Order()];
        if (automatic.Count > 0)
        {
            _loop.Start(Activate(id, RunAutomatic(id, automatic, index => callback(new(activations[index])))));
        }
        else if (_battleData != null && type != ActivationTriggerType.Impact)
        {
            ErrorUtility.SendError($"Attempting to summon an interactive object during battle id = {id} type ={type}");
        }
        else
        {
            // Reached outside a battle, or during one for Impact only; the other triggers end in
            // the error above, without a callback.
            _loop.Start(Activate(id, RunChosen(id, index => callback(new(activations[index])))));
        }
    }

    /// <summary>Returns a coroutine that lets the scene play an action scene; without a scene it ends at once.</summary>
    public IEnumerator<Wait?> RunActionScene(ICutSceneAction cutSceneAction)
    {
        if (StartActionScene == null)
        {
            yield break;
        }

        // Declared before the scene is asked, so a scene that calls back at once ends the wait
        // below immediately.
        var isDone = false;
        Controller.SetActivationState(ActivationState.ShowCutScene);
        StartActionScene(cutSceneAction.OrvanId ?? "", () => isDone = true);
        yield return Wait.Until(() => isDone);
        Controller.SetActivationState(ActivationState.HideCutScene);
    }

    // The explorer screen sends HideGui when the popup closes.
    private ExplorerModel BeginPopup()
    {
        Controller.SetActivationState(ActivationState.ShowGui);
        return _model!;
    }

    /// <summary>
    /// Gives the stage back before onClosed runs, so a callback that covers it again isn't undone
    /// by this HideGui.
    /// </summary>
    private IEnumerator<Wait?> ShowOverStage<T>(GuiServiceData<T> window, Action? onClosed)
        where T : class, IWindowViewModel
    {
        Controller.SetActivationState(ActivationState.ShowGui);
        yield return Wait.For(_gui.WaitWindowClose(window));

        // A leave request that came meanwhile keeps the stage covered.
        if (_leaving == null)
        {
            Controller.SetActivationState(ActivationState.HideGui);
        }

        onClosed?.Invoke();
    }

    private IEnumerator<Wait?> Leave(EndExplorerScenario scenario, int stageId, Action? noCallback)
    {
        while (_runningActivations > 0)
        {
            yield return null;
        }

        // Otherwise a newer request has replaced this one.
        if (_leaving == scenario)
        {
            _transaction.Execute(scenario, OnFinished);
        }

        void OnFinished(bool isOver)
        {
            // The request can also be replaced while its window is open. The newer one then owns
            // _leaving and the closing HideGui, so this one must change nothing.
            if (_leaving != scenario)
            {
                return;
            }

            // Both are cleared before the rest: with IsLeaving still set, Controller would follow
            // the HideGui below with a new ShowGui, and RaiseNullStamina raises nothing while
            // _leaving is set.
            _leaving = null;
            Controller.IsLeaving = false;
            if (isOver)
            {
                StopWatching();
                StatisticHandler.Send(new StatEvent("complete_stage").AddParam("stage_id", stageId).AddParam("win", true));
            }
            else
            {
                noCallback?.Invoke();

                // The last stamina may have been spent while the window was open or about to open.
                CheckStamina();
            }

            Controller.SetActivationState(ActivationState.HideGui);
        }
    }

    private bool RunsAutomatically(IExplorerActivation activation, ActivationTriggerType type) =>
        activation.Settings is { Auto: true } settings && settings.Triggers.Values.Contains(type) && _context.Logic.CheckUnit(activation.Actable, 0);

    // Steps through the activation itself, so that the counter and the target are reset even if a command throws.
    private IEnumerator<Wait?> Activate(int id, IEnumerator<Wait?> steps)
    {
        _explorerData.TargetObject = id;
        _runningActivations++;
        try
        {
            while (steps.MoveNext())
            {
                yield return steps.Current;
            }
        }
        finally
        {
            _runningActivations--;
            _explorerData.TargetObject = null;
        }
    }

    private IEnumerator<Wait?> RunAutomatic(int id, List<int> indexes, Action<int> onActivated)
    {
        // Plays out the results of one activation, then reports it, before the next command is
        // sent.
        foreach (var index in indexes)
        {
            _context.Commands.ActivationObject(id, index, null, TeamPosition);
            foreach (var wait in PlayCutSceneResults())
            {
                yield return wait;
            }

            onActivated(index);
        }

        _explorerData.UpdateInteractiveObjects();
    }

    // The window sends the command for the chosen activation itself.
    private IEnumerator<Wait?> RunChosen(int id, Action<int> onActivated)
    {
        var window = _gui.GetData<ActivationsModel>();
        window.Model.Init(id, TeamPosition);
        yield return Wait.For(ShowOverStage(window, null));
        // Read only after the window has closed. At -1 no activation is reported, though pending
        // results are still played.
        var index = window.Model.Index;
        foreach (var wait in PlayCutSceneResults())
        {
            yield return wait;
        }

        if (index != -1)
        {
            onActivated(index);
        }
    }

    /// <summary>
    /// Lazy: a result executes only as the caller steps on, so callers must enumerate to the end.
    /// With times 0 and 2, the first executes at once and the second after a wait of two seconds.
    /// </summary>
    private IEnumerable<Wait> PlayCutSceneResults()
    {
        foreach (var result in _context.Logic.GetCutSceneResults())
        {
            if (result.Time > 0)
            {
                yield return Wait.Seconds(result.Time);
            }

            result.Execute();
        }
    }
}
