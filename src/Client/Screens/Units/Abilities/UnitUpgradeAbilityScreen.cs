/*
 * Builds a card for each ability of the model's unit and redraws it when that ability changes. A
 * purchase runs from the card through the model's UpgradeAbility to the commands; the changed data
 * comes back through the subscription made in SetData, which starts ShowUpgraded to redraw the
 * card and raise its level-up event.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;
using Client.Screens.Explorer;
using Engine.Loop;
using Gui;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Screens.Units;

/// <summary>A unit's abilities, one card for each type, on which the active ones can be raised.</summary>
public sealed class UnitUpgradeAbilityScreen : BaseWindow<UnitUpgradeAbilityModel>
{
    private readonly StaticContainerHandler _container = null!;
    private readonly UnitItemView _itemView = null!;
    private ViewDataHandler _handler = null!;
    private UnitUpgradeAbilityModel _model = null!;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    public void SetData(int id, IInitItemView slot)
    {
        var unit = _handler.UnitsModel.Get(_model.CurrentId);
        var ability = unit.GetAbility(id);
        slot.FindItemComponent<ButtonTooltipCreator>()?.SetData<AbilityTooltip, AbilityTooltip.Data>(new(_model.CurrentId, id));
        // Each reported change starts its own routine with the data it was given, and Disposable
        // owns the subscription as well as the routines.
        Disposable.Add(ability.SubscribeToChanges(data => Disposable.Add(Object.Loop.Start(ShowUpgraded(id, slot, data), Object))));
        ShowSlot(id, slot, ability.Value);
        if (_handler.GetAbility(id).Params!.Mode == AbilityType.Passive)
        {
            // A passive card also listens to the unit's whole ability collection, and rereads only
            // its effects, leaving its level and state alone.
            Disposable.Add(unit.Data!.Abilities.Changes.Subscribe(_ => slot.GetItemComponent<AbilityUpgradeView>().RefreshEffects()));
        }
    }

    /// <summary>
    /// Visibility is tested first, so an ability whose condition fails is Disable even if it is
    /// passive. Otherwise level 3 under unit level 5 is Progress, and 5 of 5 is Max.
    /// </summary>
    public AbilityState GetState(IAbility ability, AbilityData data) =>
        !_handler.Logic.CheckUnit(ability.Visibility, _model.CurrentId) ? AbilityState.Disable
        : ability.Params!.Mode == AbilityType.Passive ? AbilityState.Passive
        : data.Level < data.UnitLevel ? AbilityState.Progress
        : AbilityState.Max;

    protected override void OnIniting(UnitUpgradeAbilityModel model)
    {
        // SetData reads this field for each card, so it must be set before the container is
        // filled.
        _model = model;
        _itemView.SetStatic(model.CurrentId);
        _container.SetData(_handler.UnitsModel.GetUnitAbilities(model.CurrentId, needNoVisability: true), SetData);
    }

    // Waits until all commands of the purchase have run.
    private IEnumerator<Wait?> ShowUpgraded(int id, IInitItemView slot, AbilityData data)
    {
        yield return Wait.EndOfFrame;
        ShowSlot(id, slot, data);
        slot.GetItemComponent<AbilityUpgradeView>().InvokeLevelUp();
    }

    private void ShowSlot(int id, IInitItemView slot, AbilityData data)
    {
        var item = slot.GetItemComponent<AbilityItemView>();
        item.SetUnitData(_model.CurrentId, id);
        slot.GetItemComponent<StateTransitionContainer>().SetState(GetState(item.Static, data));
        slot.GetItemComponent<AbilityUpgradeView>().SetData(_model.CurrentId, id, data, _model.UpgradeAbility);
    }
}
