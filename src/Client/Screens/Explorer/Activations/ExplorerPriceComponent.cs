using Client.Framework.Widgets;
using RiziVuder.Logic.Static;

namespace Client.Screens.Explorer;

/// <summary>The price of an activation: stamina and an item besides the moneys.</summary>
public sealed class ExplorerPriceComponent : PriceComponent
{
    private readonly InventoryItemView _costItem = null!;
    private readonly StatViewComponent _costItemAmount = null!;
    private readonly StatViewComponent _costStamina = null!;
    private readonly LogicTextComponent _btnTitle = null!;
    private int _itemId;
    private float _itemCost;
    private float _staminaCost;

    protected override bool CostsMore => _itemCost > 0 || _staminaCost > 0;

    private long Stamina => Handler.Explorer.GetStamina(Handler.Explorer.StageId.Value, Handler.Scorers);

    private bool IsShortOfItem => _itemCost > Handler.InventoryItems.GetValueOrDefault(_itemId);

    /// <param name="hasCharges">False when the row's perk is used up.</param>
    public void SetData(IActivationCost? cost, Action callback, ActivationItemView.PriceState priceState, bool hasCharges = true)
    {
        _itemId = cost?.ItemId ?? 0;
        _itemCost = Handler.Calculator.Calculate(cost?.ItemCount);
        _costItem.Object.SetActive(_itemCost > 0);
        if (_itemCost > 0)
        {
            _costItem.SetItemData(_itemId);
            _costItemAmount.SetValue((int)_itemCost, IsShortOfItem);
        }

        // The design data write a cost of stamina as a negative number.
        _staminaCost = -Handler.Calculator.Calculate(cost?.Stamina);
        _costStamina.Object.SetActive(_staminaCost > 0);
        _costStamina.SetValue(_staminaCost, _staminaCost > Stamina);

        SetData(cost?.Prices, priceState == ActivationItemView.PriceState.Normal && hasCharges, callback);
        _btnTitle.SetArgs(cost?.BtnTitle ?? "");
    }

    public override void Click()
    {
        if (_staminaCost > Stamina)
        {
            Model.OpenMoneyNeeded(Handler.GetMoneyForScorer(Handler.Scorers.StaminaIdStatic).Id, (int)_staminaCost);
        }
        else if (IsShortOfItem)
        {
            Model.OpenItemNeeded(_itemId, _itemCost);
        }
        else
        {
            base.Click();
        }
    }
}
