using Client.Battle;
using Client.Scenes;
using StateType = Client.Hud.BattleUIPresenter.StateType;

namespace Client.Hud;

/// <summary>The widgets of a battle: initiative strip, current unit, ability buttons and the speed button.</summary>
public interface IBattleUIModel
{
    void ChangeVisible(bool isShow);

    void SelectedAbilityChanged();

    void UpdateForNewMobOrWave();

    void UpdateForBattleState();

    void UpdateForBattleTurn();

    void UpdateForInitiative();

    void ReserveMode(bool state);

    void ChangeSpeed();

    float GetSpeedValue();
}

public sealed class BattleUIModel : IBattleUIModel
{
    private readonly IBattleController _battleController = IIC.Get<IBattleController>();
    private readonly IInitiativeModel _initiativeModel;
    private readonly ICurrentUnitModel _currentUnitModel;
    private readonly IAbilitiesModel _abilitiesModel;
    private readonly IBattleUIPresenter _presenter;

    public BattleUIModel(
        UIData.BattleData battle, UIData.InitiativeData initiative, UIData.CurrentUnitData currentUnit, UIData.AbiltiesData abilities)
    {
        _initiativeModel = new InitiativeModel(initiative);
        _currentUnitModel = new CurrentUnitModel(currentUnit);
        _abilitiesModel = new AbilitiesModel(abilities);
        _presenter = new BattleUIPresenter(this, battle);
    }

    public void ChangeVisible(bool isShow)
    {
        _presenter.UpdateView(isShow ? StateType.Show : StateType.Hide);
        if (isShow)
        {
            _presenter.UpdateView(StateType.UpdateSpeed);
        }
    }

    public void SelectedAbilityChanged() => _currentUnitModel.Update();

    public void UpdateForNewMobOrWave() => ShowUnitControls(false);

    public void UpdateForBattleState()
    {
        if (_battleController.State == BattleStateType.NonActive)
        {
            // A lost battle never returns to the stage mode, which would hide the strip and the speed button.
            ShowUnitControls(false);
            ChangeVisible(false);
        }
    }

    public void UpdateForBattleTurn()
    {
        var (inProgress, isUnit) = _battleController.CurrentTurn;
        ShowUnitControls(isUnit);
        if (!isUnit)
        {
            return;
        }

        _currentUnitModel.ChangeState(!inProgress);
        _abilitiesModel.ChangeState(!inProgress);
        _currentUnitModel.Update();
        _abilitiesModel.Update();
    }

    public void UpdateForInitiative() => _initiativeModel.Update();

    public void ReserveMode(bool state) => ShowUnitControls(!state);

    public void ChangeSpeed()
    {
        _battleController.ChangeBattleSpeed();
        _presenter.UpdateView(StateType.UpdateSpeed);
    }

    public float GetSpeedValue() => _battleController.CurrentSpeed;

    private void ShowUnitControls(bool show)
    {
        _currentUnitModel.ChangeVisible(show);
        _abilitiesModel.ChangeVisible(show);
    }
}
