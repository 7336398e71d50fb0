using System.Numerics;
using Client.Explorer;
using Client.Framework.Resources;
using Client.Models;
using Client.Scenes;
using Engine.Assets;
using Engine.Text;

namespace Client.Hud;

public interface ICurrentUnitPresenter
{
    void InfoEvent(Vector2 position);

    Picture? GetUnitPresent();

    Picture? GetAbilityPresent();

    List<(Picture? icon, string value)> GetParametersPresent();

    List<Picture?> GetStatusesPresent();

    string? GetAbilityTitlePresent();

    (string? format, Font? font) GetAbilityTitleStyle();

    void UpdateView(CurrentUnitPresenter.StateType state, params object[] parameters);
}

public sealed class CurrentUnitPresenter : ICurrentUnitPresenter
{
    private readonly ICurrentUnitModel _model;
    private readonly ICurrentUnitView _view;

    public CurrentUnitPresenter(ICurrentUnitModel model, UIData.CurrentUnitData uiData)
    {
        _model = model;
        _view = new CurrentUnitView(this, uiData);
    }

    public enum StateType { Update, Enable, Show, Hide }

    public void InfoEvent(Vector2 position)
    {
        IIC.Get<IUIController>().AudioEvent(UIAudioEventTypeEnum.AbilityHeaderTouch);
        _model.AbilityInfoWindow(position);
    }

    public Picture? GetUnitPresent() => UIController.GetImageOrDefault(_model.GetUnitIcon(), ResourceType.Portrait);

    public Picture? GetAbilityPresent() => UIController.GetImageOrDefault(_model.GetAbilityIcon());

    public List<(Picture? icon, string value)> GetParametersPresent() =>
        _model.GetParameters().ConvertAll(parameter => (UIController.GetImageOrDefault(parameter.icon), parameter.value.ToUIString(true)));

    public List<Picture?> GetStatusesPresent() => _model.GetStatuses().ConvertAll(icon => UIController.GetImageOrDefault(icon));

    public string? GetAbilityTitlePresent() => _model.GetAbilityTitle();

    public (string? format, Font? font) GetAbilityTitleStyle() => IIC.Get<IUXData>().GetText("battle_head_ability_title");

    public void UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);
}
