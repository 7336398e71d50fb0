using System.Numerics;
using Engine.Assets;
using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;
using StateType = Client.Hud.CurrentUnitPresenter.StateType;

namespace Client.Hud;

public interface ICurrentUnitView
{
    void UpdateView(StateType state, params object[] parameters);
}

public sealed class CurrentUnitView : ICurrentUnitView
{
    private readonly ICurrentUnitPresenter _presenter;
    private readonly UIData.CurrentUnitData _uiData;
    private readonly List<SceneObject> _effects = [];

    public CurrentUnitView(ICurrentUnitPresenter presenter, UIData.CurrentUnitData uiData)
    {
        _presenter = presenter;
        _uiData = uiData;
        uiData.AbilityInfoButton.Click.Add(() => presenter.InfoEvent(uiData.InfoPosition.ToPopupPosition().AsVector2()));
    }

    public void UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            case StateType.Update:
                Refresh();
                break;
            case StateType.Enable:
                _uiData.Container.Interactable = (bool)parameters[0];
                break;
            case StateType.Show or StateType.Hide:
                _uiData.SetActive(state == StateType.Show);
                break;
        }
    }

    private void Refresh()
    {
        _effects.ForEach(effect => effect.Destroy());
        _effects.Clear();
        _uiData.UnitIcon.Picture = _presenter.GetUnitPresent();
        _uiData.AbilityIcon.Picture = _presenter.GetAbilityPresent();
        UIController.SetTextWithStyle(_uiData.AbilityTitleText, _presenter.GetAbilityTitlePresent(), _presenter.GetAbilityTitleStyle());
        foreach (var (icon, value) in _presenter.GetParametersPresent())
        {
            AddEffect(_uiData.AbilityParameterPrefab, icon).Children[1].Get<TextLabel>()!.Text = value;
        }

        foreach (var icon in _presenter.GetStatusesPresent())
        {
            AddEffect(_uiData.AbilityStatusPrefab, icon);
        }

        // Three effects with two numbers are wider than their lane.
        var row = (RectTransform)_uiData.AbilityStatusPrefab.Parent!.Transform;
        UiCanvas.RebuildLayout(row);
        var scale = Math.Min(1, row.ParentRect!.Width / row.Width);
        row.LocalScale = new Vector3(scale, scale, 1);
    }

    private SceneObject AddEffect(Template template, Picture? icon)
    {
        var effect = template.Copy();
        effect.ChildImage(0).Picture = icon;
        _effects.Add(effect);
        return effect;
    }
}
