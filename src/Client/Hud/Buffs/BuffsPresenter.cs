using Client.Explorer;
using Client.Framework.Resources;
using Client.Scenes;
using Engine.Assets;
using Engine.Text;
using RiziVuder.Data;

namespace Client.Hud;

public interface IBuffsPresenter
{
    void UpdateView(BuffsPresenter.StateType state, params object[] parameters);

    (Picture? icon, int stack, InfluenceBuffType influence) GetBuffPresent(int id);

    string? GetBuffTitlePresent(int id);

    int GetCountBuffs(InfluenceBuffType influence);

    int GetCountBuffs();

    IEnumerable<int> GetBuffIds();

    (string? format, Font? font) GetBuffTitleStyle();
}

public sealed class BuffsPresenter : IBuffsPresenter
{
    private const int MaxStack = 3;

    private readonly IBuffsModel _model;
    private readonly IBuffsView _view;

    public BuffsPresenter(IBuffsModel model, PersonageUIData.BuffsData uiData)
    {
        _model = model;
        _view = new BuffsView(this, uiData);
    }

    public enum StateType { Update, Hide, Show }

    public void UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);

    public (Picture? icon, int stack, InfluenceBuffType influence) GetBuffPresent(int id)
    {
        var (icon, stack, influence) = _model.GetBuff(id);
        return (UIController.GetImageOrDefault(icon, ResourceType.MainIcon), Math.Clamp(stack, -1, MaxStack), influence);
    }

    public string? GetBuffTitlePresent(int id) => _model.GetBuffTitle(id);

    public int GetCountBuffs(InfluenceBuffType influence) => _model.GetCountBuffs(influence);

    public int GetCountBuffs() => _model.GetCountBuffs();

    public IEnumerable<int> GetBuffIds() => _model.GetBuffIds();

    public (string? format, Font? font) GetBuffTitleStyle() => IIC.Get<IUXData>().GetText("battle_buff_title");
}
