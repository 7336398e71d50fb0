using Client.Explorer;
using Client.Scenes;

namespace Client.Hud;

public interface IBubblePresenter
{
    void UpdateView(BubblePresenter.StateType state, params object[] parameters);
}

public sealed class BubblePresenter(PersonageUIData.BubbleUIData uiData) : IBubblePresenter
{
    private readonly IBubbleView _view = new BubbleView(uiData);

    public enum StateType { ShowBubble, HideBubble, StageMode, BattleMode }

    public void UpdateView(StateType state, params object[] parameters) =>
        _view.UpdateView(state, state == StateType.ShowBubble ? [parameters[0], IIC.Get<IUXData>().GetText("explore_bubble")] : parameters);
}
