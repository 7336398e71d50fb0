/*
 * Applies each state to the overlay's scene objects at once, except for the level-up notice, which
 * runs as a coroutine. Two ways of rotating alternate: on the stage, LateUpdate resets the world
 * rotation after every frame, while in battle the local rotation is set once and stays. The
 * registration with the loop driver decides which of them is in force, so Battle, Hide and Dispose
 * all take the view off the driver.
 */
using System.Numerics;
using Client.Scenes;
using Engine.Graphics;
using Engine.Loop;
using StateType = Client.Hud.PersonageUIPresenter.StateType;

namespace Client.Hud;

public interface IPersonageUIView : IDisposable
{
    void InfoClick(Vector3 position);

    void UpdateView(StateType state, params object[] parameters);
}

/// <summary>Places the overlay, keeps it readable when the team turns, and plays the level-up notice.</summary>
public sealed class PersonageUIView : IPersonageUIView, ILateUpdate
{
    private const float NoticeFadeSeconds = 0.5f, NoticeSeconds = 2;

    // A guest stands too close to the next traveller for two overlays. This far ahead, his is halfway to the first foe's.
    private const float GuestLead = 60;

    private static readonly Vector3 Forward = Vector3.Zero, Back = new(0, 180, 0);

    private readonly LogicController _driver = LogicController.I;
    private readonly IPersonageUIPresenter _presenter;
    private readonly PersonageUIData _uiData;

    public PersonageUIView(IPersonageUIPresenter presenter, PersonageUIData uiData)
    {
        _presenter = presenter;
        _uiData = uiData;
        uiData.UICanvas.Camera = IIC.Get<IRuntimeDataStorage>().Get<Camera>();
    }

    /// <summary>
    /// Drops the depth; the model puts a zero back when it opens the window.
    /// </summary>
    public void InfoClick(Vector3 position) => _presenter.InfoEvent(position.AsVector2());

    public void UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            case StateType.Hide:
                _uiData.Container.SetActive(false);
                _driver.UnregisterILateUpdate(this);
                break;
            case StateType.Show:
                _uiData.Container.SetActive(true);
                break;
            case StateType.Battle:
                // Unregistering is needed for the local angles to last, as LateUpdate would
                // otherwise overwrite them in the next frame.
                _driver.UnregisterILateUpdate(this);
                Turn(Forward);
                _uiData.HUDTransform.MoveTo(_uiData.Dummy_HUD_Battle_Position);
                break;
            case StateType.Stage:
                // Only this state starts the late updates; Show merely activates the container.
                _driver.RegisterILateUpdate(this);
                _uiData.HUDTransform.MoveTo(_uiData.Dummy_HUD_Stage_Position);
                break;
            case StateType.LevelUp:
                _uiData.LevelUp.LevelText.Text = $"{parameters[0]}";
                HudTasks.Run(ShowLevelUp());
                break;
            case StateType.Revert:
                // Has to follow Battle, which resets the angle to 0. If the parent is itself
                // turned by 180 degrees, the two half turns add up to 360 and the overlay faces
                // forward.
                Turn(Back);
                break;
            case StateType.Guest:
                // Sets X outright instead of adding to it, so a repeated call still gives 60 and
                // not 120; Y and Z keep their values.
                var place = _uiData.Container.Transform;
                place.LocalPosition = place.LocalPosition with { X = GuestLead };
                break;
        }
    }

    // Undoes the figure's own turn rather than the team's: while the team turns, its units face different ways.
    public void LateUpdate() => _uiData.Container.Transform.EulerAngles = Forward;

    public void Dispose() => _driver.UnregisterILateUpdate(this);

    private void Turn(Vector3 angles) => _uiData.Container.Transform.LocalEulerAngles = angles;

    /// <summary>
    /// Takes about 3 seconds: 0.5 to fade in, 2 at rest and 0.5 to fade out.
    /// </summary>
    private IEnumerator<Wait?> ShowLevelUp()
    {
        yield return Wait.For(UIController.OpenWindow(_uiData.LevelUp.Container, NoticeFadeSeconds));
        yield return Wait.Seconds(NoticeSeconds);
        yield return Wait.For(UIController.CloseWindow(_uiData.LevelUp.Container, NoticeFadeSeconds));
    }
}
