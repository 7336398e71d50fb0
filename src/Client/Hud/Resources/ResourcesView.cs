/*
 * Connects the two buttons to the presenter and displays the stamina. On Update it writes the new
 * value, then asks whether some was spent on an object and, if so, sends a copy of the label
 * template there. Each label moves in its own tween and is destroyed at the end, so several can be
 * under way at once.
 */
using System.Numerics;
using Client.Explorer;
using Client.Scenes;
using Client.Story;
using Engine.Canvas;
using StateType = Client.Hud.ResourcesPresenter.StateType;

namespace Client.Hud;

public interface IResourcesView
{
    void UpdateView(StateType state, params object[] parameters);
}

/// <summary>Shows the stamina, and animates a label with the spent amount from the counter to the object it was spent on.</summary>
public sealed class ResourcesView : IResourcesView
{
    /// <summary>
    /// The share of the flight after which the label starts to fade.
    /// </summary>
    private const float FadeFrom = 0.75f;

    private readonly IResourcesPresenter _presenter;
    private readonly UIData.ResourcesData _uiData;

    public ResourcesView(IResourcesPresenter presenter, UIData.ResourcesData uiData)
    {
        _presenter = presenter;
        _uiData = uiData;
        // The popup position is worked out at the time of the click, not when the handler is
        // added.
        uiData.ResourcesButton.Click.Add(() => presenter.ResourcesEvent(uiData.InfoPosition.ToPopupPosition()));
        uiData.StaminaButton.Click.Add(presenter.StaminaEvent);
        IIC.Get<IExplorerCommands>().SetTutorialControls([new TutorHelper("tutor_energy", (RectTransform)uiData.StaminaButton.Transform, null)]);
    }

    public void UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            case StateType.Update:
                _uiData.StaminaText.Text = _presenter.GetStaminaPresent();
                // Matches only when there is an amount. The call also uses up the stored change,
                // so it must be made just once per update.
                if (_presenter.GetStaminaTargetPresent() is (var screenPoint, { } amount))
                {
                    Fly(screenPoint.AsVector2(), amount);
                }

                break;
            case StateType.Show or StateType.Hide:
                _uiData.SetActive(state == StateType.Show);
                break;
        }
    }

    private void Fly(Vector2 screenPoint, string amount)
    {
        var label = _uiData.StaminaPrefab.Copy();
        label.GetInChildren<TextLabel>(includeInactive: true)!.Text = amount;
        var group = label.Get<CanvasGroup>()!;
        var rect = (RectTransform)label.Transform;
        // The flight starts where the copied template lies. The end point is converted to the
        // parent's local space, because both ends must be in the same space to be interpolated.
        var from = rect.LocalPosition;
        var to = new Vector3(UiCanvas.ToLocal(rect.ParentRect!, screenPoint), 0);
        HudTasks.Run(TweenUtils.Float(0, 1, _uiData.StaminaMotionTime, Place), () => label.Destroy());

        void Place(float time)
        {
            // The clamp keeps the label between its two ends even if the curve leaves the range
            // from 0 to 1.
            rect.LocalPosition = Vector3.Lerp(from, to, Math.Clamp(_uiData.StaminaMotionCurve.Evaluate(time), 0, 1));
            // Alpha stays at 1 until time 0.75, is 0.1 / 0.25 = 0.4 at time 0.9, and reaches 0 at
            // the end.
            group.Alpha = Math.Min(1, (1 - time) / (1 - FadeFrom));
        }
    }
}
