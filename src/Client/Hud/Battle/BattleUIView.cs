using StateType = Client.Hud.BattleUIPresenter.StateType;

namespace Client.Hud;

public interface IBattleUIView
{
    void UpdateView(StateType state, params object[] parameters);
}

/// <summary>Shows the battle widgets and the speed.</summary>
public sealed class BattleUIView : IBattleUIView
{
    private readonly IBattleUIPresenter _presenter;
    private readonly UIData.BattleData _uiData;

    public BattleUIView(IBattleUIPresenter presenter, UIData.BattleData uiData)
    {
        _presenter = presenter;
        _uiData = uiData;
        uiData.SpeedButton.Click.Add(presenter.SpeedEvent);
    }

    public void UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            case StateType.UpdateSpeed:
                foreach (var (index, sign) in _uiData.SpeedValues.Index())
                {
                    sign.SetActive(_presenter.GetSpeedValuePresent() == index + 1);
                }

                break;
            case StateType.Show or StateType.Hide:
                _uiData.SetActive(state == StateType.Show);
                break;
        }
    }
}
