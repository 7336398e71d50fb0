using Base;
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

    private int Stamina => Handler.Explorer.GetStamina(Handler.Explorer.StageId.Value, Handler.Scorers);

    private int ItemCount => Handler.InventoryItems.GetValueOrDefault(_itemId);

    /// <param name="hasCharges">False when the row's perk is used up.</param>
    public void SetData(IActivationCost? cost, Action callback, ActivationItemView.PriceState priceState, bool hasCharges = true)
    {
        _itemId = cost?.ItemId ?? 0;
        _itemCost = Handler.Calculator.Calculate(cost?.ItemCount);
        _costItem.Object.SetActive(_itemCost > 0);
        if (_itemCost > 0)
        {
            _costItem.SetItemData(_itemId);
            ShowItemCost(ItemCount);
        }

        // The design data write a cost of stamina as a negative number.
        _staminaCost = -Handler.Calculator.Calculate(cost?.Stamina);
        _costStamina.Object.SetActive(_staminaCost > 0);
        ShowStaminaCost(Stamina);

        SetData(cost?.Prices, priceState == ActivationItemView.PriceState.Normal && hasCharges, callback);
        _btnTitle.SetArgs(cost?.BtnTitle ?? "");

        // The dialog that a click on a price too high opens can sell what is missing.
        Disposables.Add(Handler.GetScorerProperty(Handler.Scorers.StaminaIdStatic).SubscribeToChanges(stamina => ShowStaminaCost(stamina ?? 0)));
        Disposables.Add(Handler.Inventory.GetInventoriesProperty(_itemId).SubscribeToChanges(count => ShowItemCost(count ?? 0)));
    }

    public override void Click()
    {
        if (_staminaCost > Stamina)
        {
            Model.OpenMoneyNeeded(Handler.GetMoneyForScorer(Handler.Scorers.StaminaIdStatic).Id, (int)_staminaCost - Stamina);
        }
        else if (_itemCost > ItemCount)
        {
            Model.OpenItemNeeded(_itemId, _itemCost - ItemCount);
        }
        else
        {
            base.Click();
        }
    }

    private void ShowStaminaCost(long owned) => _costStamina.SetValue(_staminaCost, _staminaCost > owned);

    private void ShowItemCost(int owned) => _costItemAmount.SetValue((int)_itemCost, _itemCost > owned);
}
