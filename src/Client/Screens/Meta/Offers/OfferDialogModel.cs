using Client.Framework.App;
using Client.Framework.Windows;
using RiziVuder.Data;

namespace Client.Screens.Meta;

/// <summary>What the offer dialog presents. The names are visual states.</summary>
public enum OfferDialogType { Good = 0, Gacha = 1 }

/// <summary>The window model of the dialog that presents one offer or one gacha.</summary>
public sealed class OfferDialogModel : BaseWindowModel<OfferDialogModel>
{
    private ITransactionService _transaction = null!;
    private GuiServiceData<OfferDialogModel> _data = null!;

    public int OfferId { get; private set; }

    public int GachaId { get; private set; }

    public OfferDialogType Type { get; private set; }

    /// <summary>The dialog opened by itself, perhaps under a click that was meant for something else.</summary>
    public bool IsUnasked { get; private set; }

    [Inject]
    public void Init(ITransactionService transaction) => _transaction = transaction;

    public void SetData(GuiServiceData<OfferDialogModel> handle, int offerId, bool isUnasked = false)
    {
        IsUnasked = isUnasked;
        _data = handle;
        OfferId = offerId;
        Type = OfferDialogType.Good;
    }

    public void SetGacha(GuiServiceData<OfferDialogModel> handle, int gachaId)
    {
        IsUnasked = true;
        _data = handle;
        GachaId = gachaId;
        Type = OfferDialogType.Gacha;
    }

    /// <summary>The dialog stays behind the result window and closes after it.</summary>
    public void Buy(int offerId)
    {
        var handle = _data;
        _transaction.Execute(new BuyOfferScenario(OfferId), isBought =>
        {
            if (isBought)
            {
                handle.Hide();
            }
        });
    }

    public void OpenGacha(int gachaId, GachaCountType count)
    {
        _data.Hide();
        _transaction.Execute(new GachaResultScenario(GachaId, count));
    }

    /// <summary>Leaves for the shop.</summary>
    public void Open()
    {
        _data.Hide();
        _gui.GetData<ShopModel>().Show();
    }
}
