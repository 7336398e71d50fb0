using Engine.Loop;

namespace Client.Hud;

public interface ISwitchPresenter
{
    IEnumerator<Wait?> UpdateView(SwitchPresenter.StateType state, params object[] parameters);
}

public sealed class SwitchPresenter(UIData.SwitchModeData uiData) : ISwitchPresenter
{
    private readonly ISwitchView _view = new SwitchView(uiData);

    public enum StateType { Hide, Show }

    public IEnumerator<Wait?> UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);
}
