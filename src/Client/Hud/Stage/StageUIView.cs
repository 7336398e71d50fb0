using System.Numerics;
using Client.Scenes;
using Engine.Canvas;
using static Client.Scenes.InputController;
using StateType = Client.Hud.StageUIPresenter.StateType;

namespace Client.Hud;

public interface IStageUIView
{
    void Show();

    void Hide();

    void UpdateView(StateType state, params object[] parameters);
}

/// <summary>Fades and pulses the walking hint.</summary>
public sealed class StageUIView(UIData.StageData uiData) : IStageUIView
{
    private const float FadeSeconds = 0.15f;

    private CoroutineTaskManager.ITask? _fade;

    public void Show() => uiData.SetActive(true);

    public void Hide() => uiData.SetActive(false);

    public void UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            case StateType.FullMapMode:
                uiData.HeaderResourceBack.SetActive(!(bool)parameters[0]);
                break;
            case StateType.DirectionHelper when parameters is [bool isOn]:
                FadeHint(isOn);
                break;
            case StateType.DirectionHelper:
                PulseHint();
                break;
            case StateType.HintSide:
                PlaceHint((DirectionType)parameters[0]);
                break;
            case StateType.Show:
                Show();
                break;
            case StateType.Hide:
                Hide();
                break;
        }
    }

    private void PlaceHint(DirectionType side)
    {
        var hint = (RectTransform)uiData.DirectionHelper.Transform;
        var edge = new Vector2(side == DirectionType.Left ? 0 : 1, hint.AnchorMin.Y);
        (hint.AnchorMin, hint.AnchorMax) = (edge, edge);
        foreach (var part in uiData.DirectionHelperLabels.Prepend(hint))
        {
            part.LocalScale = new Vector3((int)side, 1, 1);
        }
    }

    private void FadeHint(bool isOn)
    {
        var hint = uiData.DirectionHelper;
        _fade?.Stop();
        if (isOn)
        {
            hint.Object.SetActive(true);
        }

        _fade = HudTasks.Run(hint.FadeTo(isOn ? 0 : 1, isOn ? 1 : 0, FadeSeconds), () =>
        {
            hint.Object.SetActive(isOn);
            if (isOn)
            {
                PulseHint();
            }
        });
    }

    private void PulseHint() => uiData.DirectionHelperAnimator.SetTrigger("Activate");
}
