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

    /// <summary>Every member once, the acting one first.</summary>
    IReadOnlyList<(string? icon, bool isUnit, int id)> GetInitiativeQueue();

    /// <summary>Who acts again before others have had a turn. <c>place</c> counts the members of the queue whose first turn comes before.</summary>
    IReadOnlyList<(int place, string? icon, bool isUnit, int id)> GetRepeatedTurns();

    /// <summary>Flashes the member on the field, unless it is acting or an action is being played.</summary>
    void BattleMemberBacklight(int id, bool isUnit);
}

public sealed class InitiativeModel : IInitiativeModel
{
    private const int MaxRepeatedTurns = 4;

    private readonly IBattleController _battleController = IIC.Get<IBattleController>();
    private readonly IInitiativePresenter _presenter;
    private readonly List<(string? icon, bool isUnit, int id)> _queue = [];
    private readonly List<(int place, string? icon, bool isUnit, int id)> _repeatedTurns = [];

    public InitiativeModel(UIData.InitiativeData uiData) => _presenter = new InitiativePresenter(this, uiData);

    public void ChangeVisible(bool isShow) => _presenter.UpdateView(isShow ? StateType.Show : StateType.Hide);

    public void Update()
    {
        if (_battleController.State is BattleStateType.NonActive or BattleStateType.PrepareForNonActive)
        {
            return;
        }

        // The opening may still shift turns, so the strip comes with the first of them.
        var haveTurnsBegun = _battleController.State != BattleStateType.Preparing;
        ChangeVisible(haveTurnsBegun);
        if (!haveTurnsBegun)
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

        FindRepeatedTurns();
        _presenter.UpdateView(StateType.Update);
    }

    public IReadOnlyList<(string? icon, bool isUnit, int id)> GetInitiativeQueue() => _queue;

    public IReadOnlyList<(int place, string? icon, bool isUnit, int id)> GetRepeatedTurns() => _repeatedTurns;

    public void BattleMemberBacklight(int id, bool isUnit)
    {
        if (!_battleController.CurrentTurn.inProgress && id != _battleController.Initiative.Current.id)
        {
            FieldMembers.Find(id, isUnit)?.GetModule<IViewModule>()?.Backlight();
        }
    }

    private void FindRepeatedTurns()
    {
        _repeatedTurns.Clear();
        HashSet<int> seen = [];
        foreach (var (id, _) in _battleController.Initiative.GetNextTurns(_queue.Count + MaxRepeatedTurns))
        {
            var index = _queue.FindIndex(member => member.id == id);
            if (index >= 0 && !seen.Add(id) && seen.Count < _queue.Count)
            {
                _repeatedTurns.Add((seen.Count, _queue[index].icon, _queue[index].isUnit, id));
            }
        }
    }
}
