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
    private OfferDialogModel _model = null!;

    /// <summary>Leaves for the shop.</summary>
    public void Open() => _model.Open();

    protected override void OnIniting(OfferDialogModel model)
    {
        _model = model;
        _state?.SetState(model.Type);
        if (model.Type == OfferDialogType.Good)
        {
            _offer.SetOfferData(model.OfferId, Buy);
            return;
        }

        _gacha.SetData(model.GachaId);
        _gachaProgress.SetData(model.GachaId, model.OpenGacha);
    }

    private void Buy(int offerId)
    {
        // The dialog outlives the result window by a few frames, in which the price must not be paid again.
        _state?.SetState("Bought");
        _model.Buy(offerId);
    }
}
