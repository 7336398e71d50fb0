/*
 * Maps each state to the layout of the reserve button and the group buffs, or to the button's
 * visibility or lock. It stores no mode: the layout follows from the state, its parameter and the
 * map flag, which is fetched at that moment.
 */
using Engine.Canvas;
using StateType = Client.Hud.SharedUIPresenter.StateType;

namespace Client.Hud;

public interface ISharedUIView
{
    void UpdateView(StateType state, params object[] parameters);
}

/// <summary>Places the reserve button and the group buffs for each mode.</summary>
public sealed class SharedUIView : ISharedUIView
{
    private readonly ISharedUIPresenter _presenter;
    private readonly UIData.SharedData _uiData;

    public SharedUIView(ISharedUIPresenter presenter, UIData.SharedData uiData)
    {
        _presenter = presenter;
        _uiData = uiData;
        uiData.ButtonReserve.Click.Add(presenter.ReserveEvent);
    }

    public void UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            // The order of the first three cases matters. Entering battle wins whether or not
            // there is a map; after that, the map flag decides for both the end of battle and
            // Update. For example, BattleMode(false) after NoMapMode fails the first two guards
            // and takes the third layout.
            case StateType.BattleMode when (bool)parameters[0]:
                Place(_uiData.BattleNoMapReservePosition, _uiData.BattleGroupBuffPosition);
                break;
            case StateType.BattleMode or StateType.Update when _presenter.GetMapStatePresent():
                Place(_uiData.StageReservePosition, _uiData.StageGroupBuffPosition);
                break;
            case StateType.BattleMode or StateType.Update:
                Place(_uiData.BattleNoMapReservePosition, _uiData.NoMapGroupBuffPosition);
                break;
            case StateType.FullMapMode or StateType.ReserveMode:
                // The parameter tells whether the mode is on, so true hides the button.
                _uiData.ButtonReserve.Object.SetActive(!(bool)parameters[0]);
                break;
            case StateType.BattleInTurnMode:
                // A locked button stays visible, unlike in the two modes above.
                _uiData.ButtonReserve.Interactable = !(bool)parameters[0];
                break;
            case StateType.Show or StateType.Hide:
                _uiData.SetActive(state == StateType.Show);
                break;
        }
    }

    private void Place(RectTransform reserve, RectTransform groupBuffs)
    {
        _uiData.ReserveContainer.MoveTo(reserve);
        _uiData.GroupBuffContainer.MoveTo(groupBuffs);
    }
}
