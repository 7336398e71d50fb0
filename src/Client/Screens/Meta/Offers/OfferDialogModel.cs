using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of an offer.</summary>
public sealed class OfferDialogModel : BaseWindowModel<OfferDialogModel>
{
    public void SetData(GuiServiceData<OfferDialogModel> handle, int offerId) => throw new NotImplementedException();

    public void SetGacha(GuiServiceData<OfferDialogModel> handle, int gachaId) => throw new NotImplementedException();
}
