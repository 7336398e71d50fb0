using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;

namespace Client.Screens.Meta;

/// <summary>Shows a money or an item with the player's amount at the time of opening, or a download notice.</summary>
public sealed class OldInfoDialog : BaseWindow<OldInfoModel>
{
    private readonly MoneyStaticView _staticView = new();
    private readonly InventoryStaticView _inventoryView = new();
    private readonly LogicTextComponent _count = null!;
    private readonly LogicTextComponent _neededText = null!;
    private readonly StateTransitionContainer _state = null!;
    private ViewDataHandler _handler = null!;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    protected override void OnIniting(OldInfoModel model)
    {
        _state.SetState(model.Type);
        _neededText.SetNumberArgs(model.Count);
        if (model.Type == OldInfoModel.WindowType.Download)
        {
            return;
        }

        if (model.Data == OldInfoModel.DataType.Money)
        {
            _staticView.SetData(_handler.GetMoney(model.Id));
            _count.SetNumberArgs(_handler.GetScorer(_staticView.Data.ScorerId));
        }
        else
        {
            _inventoryView.SetData(_handler.GetInventoryItem(model.Id));
            _count.SetNumberArgs(_handler.InventoryItems.GetValueOrDefault(model.Id));
        }
    }
}
