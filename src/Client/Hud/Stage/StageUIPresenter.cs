namespace Client.Hud;

public interface IStageUIPresenter
{
    void UpdateView(StageUIPresenter.StateType state, params object[] parameters);
}

public sealed class StageUIPresenter(UIData.StageData uiData) : IStageUIPresenter
{
    private readonly IStageUIView _view = new StageUIView(uiData);

    public enum StateType { FullMapMode, ReserveMode, DirectionHelper, Update, Show, Hide, HintSide }

    public void UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);
}
