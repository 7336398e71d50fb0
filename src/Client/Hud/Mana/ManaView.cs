/*
 * Draws the mana bar with its cells, text and full-bar effects, and offers its rectangle to the
 * tutorial. The cells and the click handler are set up once in the constructor; later updates pull
 * the fill and the text from the presenter.
 */
using System.Numerics;
using Client.Explorer;
using Client.Scenes;
using Client.Story;
using Engine.Objects;
using StateType = Client.Hud.ManaPresenter.StateType;

namespace Client.Hud;

public interface IManaView
{
    void UpdateView(StateType state, params object[] parameters);
}

/// <summary>Fills the mana bar; also the target of the lesson about mana.</summary>
public sealed class ManaView : IManaView, IControlId
{
    private readonly IManaPresenter _presenter;
    private readonly UIData.ManaData _uiData;

    public ManaView(IManaPresenter presenter, UIData.ManaData uiData)
    {
        _presenter = presenter;
        _uiData = uiData;
        // The prefab itself serves as the first cell, so the loop starts at 1: ten points need
        // nine copies.
        for (var point = 1; point < presenter.GetPointsPresent(); point++)
        {
            uiData.CellPrefab.Copy();
        }

        // The position is worked out at the click, not here, so it follows the layout.
        uiData.InfoButton.Click.Add(() => presenter.InfoEvent(uiData.InfoPosition.ToPopupPosition()));

        IIC.Get<IExplorerCommands>().SetTutorialControls([this]);
    }

    public string Id => "tutor_mana";

    public Vector2 Size => _uiData.Rect.Size;

    public Vector3 Position => _uiData.Rect.Position;

    Transform IControlId.Target => _uiData.Rect;

    public int ArrowPositionIndex => 0;

    public Action? GetAction() => null;

    public bool GetEnabled(int currentContextId) => true;

    public void UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            case StateType.Update:
                _uiData.Progress.FillAmount = _presenter.GetManaValuePresent();
                _uiData.ProgressText.Text = _presenter.GetManaPresent();
                foreach (var effect in _uiData.FxFullMana)
                {
                    // Reads the fill set just above. The presenter clamps it to at most 1, so the
                    // effects run exactly when the bar is full.
                    effect.SetActive(_uiData.Progress.FillAmount >= 1);
                }

                break;
            case StateType.Show or StateType.Hide:
                _uiData.SetActive(state == StateType.Show);
                break;
        }
    }
}
