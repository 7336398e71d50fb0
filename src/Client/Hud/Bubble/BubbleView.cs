using Client.Scenes;
using Engine.Text;
using StateType = Client.Hud.BubblePresenter.StateType;

namespace Client.Hud;

public interface IBubbleView
{
    void UpdateView(StateType state, params object[] parameters);
}

public sealed class BubbleView(PersonageUIData.BubbleUIData uiData) : IBubbleView
{
    private const float FadeSeconds = 0.5f;

    private CoroutineTaskManager.ITask? _fade;

    public void UpdateView(StateType state, params object[] parameters)
    {
        var bubble = uiData.Container;
        if (bubble.IsDestroyed)
        {
            return;
        }

        switch (state)
        {
            case StateType.ShowBubble:
                UIController.SetTextWithStyle(uiData.BubbleText, (string)parameters[0], ((string?, Font?))parameters[1]);
                uiData.SetActive(true);
                _fade?.Stop();
                _fade = HudTasks.Run(bubble.FadeTo(bubble.Alpha, 1, FadeSeconds));
                break;
            case StateType.HideBubble when bubble.Object.IsActive:
                _fade?.Stop();
                _fade = HudTasks.Run(UIController.CloseWindow(bubble, FadeSeconds), () => uiData.BubbleText.Text = "");
                break;
            case StateType.StageMode:
                uiData.Rect.MoveTo(uiData.Dummy_Stage_Position);
                break;
            case StateType.BattleMode:
                uiData.Rect.MoveTo(uiData.Dummy_Battle_Position);
                break;
        }
    }
}
