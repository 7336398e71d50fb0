using Client.Battle;
using Client.Framework.App;
using Client.Personages;
using Client.Scenes;
using StateType = Client.Hud.InitiativePresenter.StateType;

namespace Client.Hud;

/// <summary>The strip of portraits that shows who acts in which order.</summary>
public interface IInitiativeModel
{
    void ChangeVisible(bool isShow);

    void Update();

    IReadOnlyList<(string? icon, bool isUnit, int id)> GetInitiativeQueue();

    /// <summary>Flashes the member on the field, unless it is acting or an action is being played.</summary>
    void BattleMemberBacklight(int id, bool isUnit);
}

public sealed class InitiativeModel : IInitiativeModel
{
    private readonly IBattleController _battleController = IIC.Get<IBattleController>();
    private readonly IInitiativePresenter _presenter;
    private readonly List<(string? icon, bool isUnit, int id)> _queue = [];

    public InitiativeModel(UIData.InitiativeData uiData) => _presenter = new InitiativePresenter(this, uiData);

    public void ChangeVisible(bool isShow) => _presenter.UpdateView(isShow ? StateType.Show : StateType.Hide);

    public void Update()
    {
        if (_battleController.State is BattleStateType.NonActive or BattleStateType.PrepareForNonActive)
        {
            return;
        }

        _queue.Clear();
        foreach (var (id, isUnit) in _battleController.Initiative.Queue)
        {
            if (FieldMembers.Find(id, isUnit) is { } member)
            {
                _queue.Add((member.Parameters().OrvanId, isUnit, id));
            }
            else if (id != _battleController.Initiative.Current.id)
            {
                // Only a member that died in its own turn may be missing: it stays first in the queue until that turn ends.
                ErrorUtility.Error(
                    $"[UI/Initiative]: in the meta mechanics there is a mob or unit [{id}] that is not present in the visual representation",
                    LogSystemType.Default);
            }
        }

        _presenter.UpdateView(StateType.Update);
    }

    public IReadOnlyList<(string? icon, bool isUnit, int id)> GetInitiativeQueue() => _queue;

    public void BattleMemberBacklight(int id, bool isUnit)
    {
        if (!_battleController.CurrentTurn.inProgress && id != _battleController.Initiative.Current.id)
        {
            FieldMembers.Find(id, isUnit)?.GetModule<IViewModule>()?.Backlight();
        }
    }
}
