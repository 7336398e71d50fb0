using Engine.Loop;
using StateType = Client.Hud.SwitchPresenter.StateType;

namespace Client.Hud;

public interface ISwitchView
{
    IEnumerator<Wait?> UpdateView(StateType state, params object[] parameters);
}

/// <summary>Plays the curtain's animation and waits for its end.</summary>
public sealed class SwitchView(UIData.SwitchModeData uiData) : ISwitchView
{
    public IEnumerator<Wait?> UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            case StateType.Show:
                uiData.SetActive(true);
                uiData.Curtain.Play("Close");
                yield return Wait.Seconds(uiData.CloseLength);
                break;
            case StateType.Hide:
                uiData.Curtain.Play("Open");
                yield return Wait.Seconds(uiData.OpenLength);
                uiData.SetActive(false);
                break;
        }
    }
}
