using Client.Framework.Resources;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Client.Screens.Units;
using Engine.Canvas;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Screens.Explorer;

/// <summary>One row of the activation list: the action, its price, and for a perk the unit or the reason why it cannot act.</summary>
public sealed class ActivationItemView : BaseElement
{
    private readonly PerkItemView _perk = null!;
    private readonly SimpleStarsComponent _stars = null!;
    private readonly UnitStaticView _unit = new();
    private readonly Image _specialIcon = null!;
    private readonly LogicTextComponent _description = null!;
    private readonly InventoryItemView _stat = null!;
    private readonly ExplorerPriceComponent _price = null!;
    private readonly StateTransitionContainer _state = null!;
    private IActivationItemData _data = null!;
    private Action _close = null!;

    public enum State { Perk, Common, Special }

    public enum DescriptionState { Simple, Craft }

    public enum PriceState { Normal, RestrictionHeroDead, RestrictionHeroReserve, RestrictionHeroStars }

    /// <param name="callback">Runs before the row is executed.</param>
    public void SetData(IActivationItemData data, IExplorerActivation activation, Action callback)
    {
        _data = data;
        _close = callback;
        var priceState = PriceState.Normal;
        var hasCharges = true;
        if (data.Perk is { } perk)
        {
            var unit = Handler.UnitsModel.Get(perk.UnitId);
            var neededStars = activation.Source!.PerkLevel;
            ShowPerk(unit.Unit, perk.PerkId, neededStars);
            priceState = GetRestriction(unit.Data!, perk.PerkId, neededStars);

            // Charges below 0 are unlimited.
            hasCharges = unit.Data!.PerkCharges[perk.PerkId] != 0;
        }
        else
        {
            ShowIcon(activation.Source?.IconType ?? 0);
        }

        ShowDescription(activation.Description);
        _price.SetData(activation.Cost, Callback, priceState, hasCharges);
        _state.SetState(priceState);
    }

    public void Callback()
    {
        _close();
        _data.Execute();
    }

    private static PriceState GetRestriction(IUnitDataClient unit, int perkId, int neededStars) =>
        unit.PerkStars.GetValueOrDefault(perkId) < neededStars ? PriceState.RestrictionHeroStars
        : unit.CurrentHp.Value <= 0 ? PriceState.RestrictionHeroDead
        : unit.Reserve.Value ? PriceState.RestrictionHeroReserve
        : PriceState.Normal;

    private void ShowPerk(IUnit unit, int perkId, int neededStars)
    {
        _perk.SetData(unit.Id, perkId);
        _stars.SetData(neededStars);
        _unit.SetData(unit);
        _state.SetState(State.Perk);
    }

    private void ShowIcon(int iconType)
    {
        if (iconType != 0)
        {
            ItemViewUtility.SetValue(_specialIcon, $"{iconType}", ResourceType.SpecialIcon);
        }

        _state.SetState(iconType != 0 ? State.Special : State.Common);
    }

    private void ShowDescription(IActivationDescription? description)
    {
        _description.SetArgs(description?.Description ?? "");
        var isCraft = description is { ItemId: not 0 };
        if (isCraft)
        {
            _stat.SetItemData(description!.ItemId, (int)Handler.Calculator.Calculate(description.ItemCount));
        }

        _state.SetState(isCraft ? DescriptionState.Craft : DescriptionState.Simple);
    }
}
