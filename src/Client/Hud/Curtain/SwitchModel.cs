using Engine.Loop;
using StateType = Client.Hud.SwitchPresenter.StateType;

namespace Client.Hud;

/// <summary>The curtain between stage and battle.</summary>
public interface ISwitchModel
{
    /// <summary>Returns a coroutine that closes (true) or opens the curtain.</summary>
    IEnumerator<Wait?> ChangeVisibe(bool show);
}

public sealed class SwitchModel(UIData.SwitchModeData uiData) : ISwitchModel
{
    private readonly ISwitchPresenter _presenter = new SwitchPresenter(uiData);

    public IEnumerator<Wait?> ChangeVisibe(bool show) => _presenter.UpdateView(show ? StateType.Show : StateType.Hide);
}
