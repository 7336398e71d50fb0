using Engine.Assets;
using Engine.Canvas;
using Engine.Objects;
using StateType = Client.Hud.GroupBuffsPresenter.StateType;

namespace Client.Hud;

public interface IGroupBuffsView
{
    void UpdateView(StateType state, params object[] parameters);
}

/// <summary>Shows one icon for each distinct picture.</summary>
public sealed class GroupBuffsView : IGroupBuffsView
{
    private readonly IGroupBuffsPresenter _presenter;
    private readonly UIData.GroupBuffsData _uiData;
    private readonly Dictionary<Picture, SceneObject> _icons = [];

    public GroupBuffsView(IGroupBuffsPresenter presenter, UIData.GroupBuffsData uiData)
    {
        _presenter = presenter;
        _uiData = uiData;
        uiData.InfoButton.Click.Add(InfoClick);
    }

    public void UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            case StateType.Update:
                Refresh();
                break;
            case StateType.BattleMode when !(bool)parameters[0]:
                _uiData.Container.Object.SetParent(_uiData.StagePosition.Object.Parent, keepWorld: false);
                _uiData.Rect.MoveTo(_uiData.StagePosition);
                break;
            case StateType.Show or StateType.Hide:
                _uiData.SetActive(state == StateType.Show);
                break;
        }
    }

    private void Refresh()
    {
        var pictures = _presenter.GetBuffsPresent();
        foreach (var added in pictures.Except(_icons.Keys).ToList())
        {
            _icons[added] = _uiData.BuffPrefab.Copy();
            _icons[added].GetInChildren<Image>(includeInactive: true)!.Picture = added;
        }

        foreach (var gone in _icons.Keys.Except(pictures).ToList())
        {
            _icons[gone].Destroy();
            _icons.Remove(gone);
        }
    }

    private void InfoClick()
    {
        if (_icons.Count > 0)
        {
            _presenter.BuffsInfoEvent(_uiData.InfoPosition.ToPopupPosition());
        }
    }
}
