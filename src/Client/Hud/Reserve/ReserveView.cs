/*
 * Slides the reserve panel in and out and fills it with one card per unit. Show slides and
 * refills, Hide only slides, and Update only refills, which lets the panel be filled while it is
 * hidden. The cards made by the last refill are remembered, so that the next one can destroy them.
 * A delayed task switches the panel off once it has slid out.
 */
using System.Numerics;
using Client.Scenes;
using Engine.Objects;
using StateType = Client.Hud.ReservePresenter.StateType;

namespace Client.Hud;

public interface IReserveView
{
    void UpdateView(StateType state, params object[] parameters);
}

/// <summary>Rebuilds the cards every time the panel opens.</summary>
public sealed class ReserveView(IReservePresenter presenter, UIData.ReserveData uiData) : IReserveView
{
    private const float CardsAtFullSize = 3;

    private readonly List<SceneObject> _cards = [];
    /// <summary>
    /// The pending switch-off of a closing panel.
    /// </summary>
    private CoroutineTaskManager.ITask? _leaving;

    public void UpdateView(StateType state, params object[] parameters)
    {
        // Hiding an inactive panel is ignored; otherwise it would be activated just to play its
        // exit.
        if (state == StateType.Show || (state == StateType.Hide && uiData.Container.Object.IsActive))
        {
            Slide(isIn: state == StateType.Show);
        }

        // The cards are left alone on Hide, so they remain visible while the panel slides out.
        if (state != StateType.Hide)
        {
            Refresh();
        }
    }

    // The panel covers what lies beyond the room's end until the camera is back.
    private void Slide(bool isIn)
    {
        // Without this, a panel reopened during its exit would be switched off by the earlier
        // task.
        _leaving?.Stop();
        uiData.SetActive(true);
        // One clip serves both directions: it plays forwards to open and backwards to close. As
        // the speed is 1 either way, the clip's length is also the right delay for the switch-off
        // below.
        uiData.Motion.Speed = isIn ? 1 : -1;
        uiData.Motion.Play("reserve");
        if (!isIn)
        {
            _leaving = HudTasks.After(uiData.Motion.Clip!.Seconds, () => uiData.SetActive(false));
        }
    }

    private void Refresh()
    {
        _cards.ForEach(card => card.Destroy());
        _cards.Clear();
        UIController.SetTextWithStyle(uiData.HeaderText, "", presenter.GetHeaderStylePresent());
        _cards.AddRange(presenter.GetUnitsPresent().Select(CreateCard));
        uiData.EmptyNote.SetActive(_cards.Count == 0);

        // Fallen units join the three that the panel has room for.
        var scale = Math.Min(1, CardsAtFullSize / Math.Max(1, _cards.Count));
        // Up to three cards keep the full scale, and five give 3 / 5 = 0.6. An empty list is
        // counted as one card, which avoids a division by zero. The scale is set on the template's
        // parent, not on single cards.
        uiData.UnitPrefab.Parent!.Transform.LocalScale = new Vector3(scale, scale, 1);
    }

    private SceneObject CreateCard(int id)
    {
        var card = uiData.UnitPrefab.Copy().Get<ReserveUnitUIData>()!;
        var (dead, critical, fills) = presenter.GetUnitHealthPresent(id);
        // Adds one segment per fill; the critical picture applies to the whole bar, not just to
        // the last segment.
        foreach (var fill in fills)
        {
            var segment = card.HealthSegmentPrefab.Copy().ChildImage(0);
            segment.FillAmount = fill;
            segment.Picture = critical ? uiData.CriticalHp : uiData.RegularHp;
        }

        card.UnitPortrait.Picture = presenter.GetUnitPortrait(id);
        card.FamiliarPortrait.Object.SetActive(presenter.GetFamiliarPresent(id));
        // The portrait is looked up only when it will be seen.
        if (card.FamiliarPortrait.Object.IsActive)
        {
            card.FamiliarPortrait.Picture = presenter.GetFamiliarPortrait(id);
        }

        card.DeathStatus.SetActive(dead);
        return card.Object;
    }
}
