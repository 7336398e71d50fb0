using Engine.Animation;
using StateType = Client.Hud.HeaderPresenter.StateType;

namespace Client.Hud;

public interface IHeaderView
{
    void UpdateView(StateType state, params object[] parameters);
}

public sealed class HeaderView : IHeaderView
{
    private readonly IHeaderPresenter _presenter;
    private readonly UIData.HeaderData _uiData;

    public HeaderView(IHeaderPresenter presenter, UIData.HeaderData uiData)
    {
        _presenter = presenter;
        _uiData = uiData;
        uiData.ExitButton.Click.Add(presenter.ExitEvent);
        uiData.QuestionButton.Click.Add(presenter.QuestionEvent);
        uiData.InfoButton.Click.Add(() => presenter.InfoEvent(uiData.InfoPosition.ToPopupPosition()));
    }

    public void UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            case StateType.Update:
                Refresh();
                break;
            case StateType.PointToExit:
                _uiData.ExitButton.Object.Get<ClipPlayer>()?.Play("beckon");
                break;
            case StateType.Show or StateType.Hide:
                _uiData.SetActive(state == StateType.Show);
                break;
        }
    }

    private void Refresh()
    {
        _uiData.ExitButton.Object.SetActive(_presenter.GetExitPresent());
        var waiting = _presenter.GetWaitingPresent();
        _uiData.WaitingText.Text = waiting ?? "";
        _uiData.WaitingText.Object.Parent!.SetActive(waiting != null);

        // The row layout gives the title the width that the active buttons leave free.
        var isNarrow = _presenter.GetReservePresent() || _presenter.GetBattlePresent();
        UIController.SetWidgetWidth(_uiData.Rect, (isNarrow ? _uiData.BattleRect : _uiData.StageRect).Width);

        var style = _presenter.GetInfoStyle();
        if (_presenter.GetReservePresent())
        {
            UIController.SetTextWithStyle(_uiData.InfoText, _presenter.GetReserveInfoPresent(), style);
        }
        else if (_presenter.GetBattlePresent())
        {
            var (live, all) = _presenter.GetBattleInfoPresent();
            UIController.SetDataTextWidthStyle(_uiData.InfoText, style, live, all);
        }
        else
        {
            var title = _presenter.GetFullMapPresent() ? _presenter.GetFullMapInfoPresent() : _presenter.GetRoomInfoPresent();

            // Without a text the style would show its bare format.
            UIController.SetTextWithStyle(_uiData.InfoText, string.IsNullOrEmpty(title) ? " " : title, style);
        }
    }
}
