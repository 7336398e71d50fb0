using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;

namespace Client.Screens.Meta;

/// <summary>Shows the time until a chest is unlocked, or that one is ready.</summary>
public sealed class ChestProgressWidget : BaseWidget
{
    private readonly TimeComponent _time = null!;
    private readonly StateTransitionContainer _state = null!;
    private IChestsModel _chests = null!;

    // The base injects first, so the subscriptions can only be made here.
    [Inject]
    public void Init(IChestsModel chests)
    {
        _chests = chests;
        Disposables.Add(Handler.Inventory.ChestProgress.Subscribe(_ => UpdateState()));
        Disposables.AddRange(chests.Chests.Select(id => chests.Get(id).State.SubscribeToChanges(_ => UpdateState())));
    }

    public void UpdateState()
    {
        if (Handler.Inventory.ChestProgress.Value is { } progress)
        {
            _state.SetState("Time");
            _time.SetFinishTime(progress.FinishTime);
            return;
        }

        _state.SetState(_chests.Chests.Any(id => _chests.Get(id).State.Value == ChestState.Hacked) ? "Complete" : "None");
    }

    protected override void Init()
    {
    }
}
