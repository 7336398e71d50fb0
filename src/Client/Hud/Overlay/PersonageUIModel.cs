/*
 * Splits the calls on a character's overlay between three sub-models (health, buffs and speech
 * bubble) and a presenter, whose view handles position, rotation, visibility and the level-up
 * notice. Control runs downwards from here, while a click travels back up from the view through
 * the presenter to InfoWindow. Dispose has to run when the overlay is dropped, because the view
 * may still be registered for late updates.
 */
using System.Numerics;
using Client.Battle;
using Client.Explorer;
using Client.Personages;
using Client.Scenes;
using StateType = Client.Hud.PersonageUIPresenter.StateType;

namespace Client.Hud;

/// <summary>Builds the parts of a character's overlay and forwards to them.</summary>
public sealed class PersonageUIModel : IPersonageUIModel, IDisposable
{
    private readonly int _personageId;
    private readonly IPersonageUIPresenter _presenter;
    private readonly IBubbleModel _bubbleModel;
    private readonly IBuffsModel _buffsModel;
    private readonly IHealthModel _healthModel;

    /// <summary>
    /// The modules must include the parameters module, since its id and helper flag are read at
    /// once.
    /// </summary>
    public PersonageUIModel(PersonageUIData uiData, ModuleContainer modules)
    {
        var parameters = modules.Get<IParametersModule>()!;
        _personageId = parameters.Id;
        // The presenter receives this object before the sub-models exist, which works because the
        // presenter and its view only store the references while they are constructed.
        _presenter = new PersonageUIPresenter(this, uiData);
        _bubbleModel = new BubbleModel(uiData.Bubble);
        _buffsModel = new BuffsModel(uiData.Buffs, modules);
        _healthModel = new HealthModel(uiData.Health, modules);
        if (parameters.IsHelper)
        {
            _presenter.UpdateView(StateType.Guest);
        }
    }

    public void ChangeVisible(bool show) => _presenter.UpdateView(show ? StateType.Show : StateType.Hide);

    /// <summary>
    /// Health is shown in both modes and buffs in battle only, so this also brings back the bar
    /// that DeathMode removed.
    /// </summary>
    public void ChangeMode(bool battle)
    {
        _healthModel.ChangeVisible(true);
        _buffsModel.ChangeVisible(battle);
        _bubbleModel.ChangeMode(battle);
        _presenter.UpdateView(battle ? StateType.Battle : StateType.Stage);
    }

    public void UpdateHealth(int health) => _healthModel.Update(health);

    public void UpdateBuffs(IBuffBattleData buff) => _buffsModel.Update(buff);

    public void UpdatePrecalculateHealth(int value) => _healthModel.UpdatePrecalculate(value);

    public void UpdateForBattleTurn() => _healthModel.UpdateForBattleTurn();

    public void ShowBubble(string phrase) => _bubbleModel.ChangeVisible(phrase);

    public void Revert() => _presenter.UpdateView(StateType.Revert);

    public void InfoWindow(Vector2 position) => IIC.Get<IUXCommands>().ShowUnitInfo(_personageId, new Vector3(position, 0), null);

    public void LevelUp(int level) => _presenter.UpdateView(StateType.LevelUp, level);

    /// <summary>
    /// Leaves the container active and the bubble untouched; only ChangeVisible(false) hides the
    /// whole overlay.
    /// </summary>
    public void DeathMode()
    {
        _buffsModel.ChangeVisible(false);
        _healthModel.DeathMode();
    }

    public void Dispose()
    {
        _bubbleModel.Dispose();
        _presenter.Dispose();
    }
}
