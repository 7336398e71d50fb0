using System.Numerics;
using Client.Scenes;
using Engine.Assets;
using RiziVuder.Data;

namespace Client.Hud;

public interface IAbilitiesPresenter
{
    void UpdateView(AbilitiesPresenter.StateType state, params object[] parameters);

    void AbilityEvent(AbilityType type);

    void InfoEvent(AbilityType type, Vector2 position);

    (Picture? icon, string mana) GetAbilityPresent(AbilityType type);

    (bool exists, bool available) GetAbilityStatePresent(AbilityType type);

    float GetLongTouchTimePresent();

    bool IsCurrentAbility(AbilityType type);
}

public sealed class AbilitiesPresenter : IAbilitiesPresenter
{
    private readonly IAbilitiesModel _model;
    private readonly IAbilitiesView _view;

    public AbilitiesPresenter(IAbilitiesModel model, UIData.AbiltiesData uiData)
    {
        _model = model;
        _view = new AbilitiesView(this, uiData);
    }

    public enum StateType { Update, Enable, Show, Hide }

    public void UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);

    public void AbilityEvent(AbilityType type)
    {
        IIC.Get<IUIController>().AudioEvent(UIAudioEventTypeEnum.AbilityTouch);
        _model.ChangeAbility(type);
    }

    public void InfoEvent(AbilityType type, Vector2 position)
    {
        IIC.Get<IUIController>().AudioEvent(UIAudioEventTypeEnum.AbilityLongTouch);
        _model.AbilityInfoWindow(type, position);
    }

    public (Picture? icon, string mana) GetAbilityPresent(AbilityType type) =>
        (UIController.GetImageOrDefault(_model.GetAbility(type)), $"{_model.GetAbilityMana(type):+0;-0}");

    public (bool exists, bool available) GetAbilityStatePresent(AbilityType type) => _model.GetAbilityAvailable(type);

    public float GetLongTouchTimePresent() => _model.GetLongTouchTime();

    public bool IsCurrentAbility(AbilityType type) => type == _model.GetCurrentAbility();
}
