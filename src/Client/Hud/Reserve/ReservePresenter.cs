/*
 * Turns the reserve model's figures into what a card displays: flags, segment fills and pictures.
 * The view pulls these values by unit id while it builds its cards, and the model pushes only the
 * state that starts this. Nothing is cached here, so each refresh reads the model again.
 */
using Client.Explorer;
using Client.Framework.Resources;
using Client.Scenes;
using Engine.Assets;
using Engine.Text;

namespace Client.Hud;

public interface IReservePresenter
{
    void UpdateView(ReservePresenter.StateType state, params object[] parameters);

    (string? format, Font? font) GetHeaderStylePresent();

    List<int> GetUnitsPresent();

    /// <summary>There is one fill for every segment of the bar, the empty ones too.</summary>
    (bool dead, bool critical, List<float> fills) GetUnitHealthPresent(int id);

    bool GetFamiliarPresent(int id);

    Picture? GetUnitPortrait(int id);

    Picture? GetFamiliarPortrait(int id);

    int GetUnitRarityPresent(int id);
}

public sealed class ReservePresenter : IReservePresenter
{
    private readonly IReserveModel _model;
    private readonly IReserveView _view;

    public ReservePresenter(IReserveModel model, UIData.ReserveData uiData)
    {
        _model = model;
        _view = new ReserveView(this, uiData);
    }

    /// <summary>
    /// Show and Hide move the panel, while Update only refills it.
    /// </summary>
    public enum StateType { Show, Hide, Update }

    public void UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);

    public (string? format, Font? font) GetHeaderStylePresent() => IIC.Get<IUXData>().GetText("explore_reserve_cost");

    /// <summary>
    /// The order of the ids becomes the order of the cards.
    /// </summary>
    public List<int> GetUnitsPresent() => _model.GetReservedUnits();

    /// <summary>
    /// Both flags come from the same reading of health but are worked out separately. A unit with 1
    /// health is alive and one with 0 is dead. An id that the model can't find yields 0 of 0, and
    /// so counts as dead. With a preview of 0, only the front fill of each segment is of use, so
    /// the other part is dropped.
    /// </summary>
    public (bool dead, bool critical, List<float> fills) GetUnitHealthPresent(int id)
    {
        var (current, max) = _model.GetUnitHealth(id);
        var fills = HealthSegments.Fills(_model.GetHealthSegments(max), max, current, preview: 0);
        return (current < 1, _model.IsCriticalHealth(current, max), fills.ConvertAll(fill => fill.front));
    }

    public bool GetFamiliarPresent(int id) => _model.UnitFamiliarIsActive(id);

    /// <summary>
    /// The model returns null for the picture id of an unknown unit, and that null is passed on to
    /// the lookup.
    /// </summary>
    public Picture? GetUnitPortrait(int id) => UIController.GetImageOrDefault(_model.GetUnitOrvanId(id), ResourceType.Portrait);

    public Picture? GetFamiliarPortrait(int id) => UIController.GetImageOrDefault(_model.GetUnitOrvanId(id), ResourceType.Familiar);

    /// <summary>
    /// Gives 0 for a unit that the units control doesn't list.
    /// </summary>
    public int GetUnitRarityPresent(int id) => _model.GetUnitRarity(id);
}
