using Client.Framework.App;
using Client.Framework.Windows;
using Client.Framework.Windows.States;

namespace Client.Screens.Meta;

/// <summary>Presents one offer or one gacha with its prices.</summary>
public sealed class OfferDialog : BaseWindow<OfferDialogModel>
{
    private readonly StateTransitionContainer? _state = null;
    private readonly GoodProgressView _offer = null!;
    private readonly GachaProgressView _gachaProgress = null!;
    private readonly GachaItemView _gacha = null!;
    private ITransactionService _transactions = null!;
    private OfferDialogModel _model = null!;
    private bool _isPaid;

    [Inject]
    public void Init(ITransactionService transactions) => _transactions = transactions;

    /// <summary>Leaves for the shop.</summary>
    public void Open() => _model.Open();

    protected override void OnIniting(OfferDialogModel model)
    {
        _model = model;
        _isPaid = false;
        _state?.SetState(model.Type);
        if (model.Type == OfferDialogType.Good)
        {
            _offer.SetOfferData(model.OfferId, offerId => PayOnce(() => model.Buy(offerId)));
            return;
        }

        _gacha.SetData(model.GachaId);
        _gachaProgress.SetData(model.GachaId, (gachaId, count) => PayOnce(() => model.OpenGacha(gachaId, count)));
    }

    // The dialog stays on screen for a moment after a purchase, and other windows' changes can lift the input lock meanwhile.
    private void PayOnce(Action pay)
    {
        if (_isPaid)
        {
            return;
        }

        _isPaid = true;
        if (_model.IsUnasked)
        {
            _transactions.Execute(new PurchaseQuestion(pay, refused: () => _isPaid = false));
        }
        else
        {
            pay();
        }
    }
}
