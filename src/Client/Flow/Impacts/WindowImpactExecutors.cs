/*
 * Opens a window for each of four script impacts: an offer, a gacha, a rating request and a notice
 * about notifications. Each executor names its impact type in Id and gets the impact's data when
 * the logic runs it. They return nothing, so the player's answer doesn't go back to the script
 * through them.
 */
using Client.Explorer;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Screens.Meta;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;

namespace Client.Flow;

/// <summary>Opens the dialog of an offer.</summary>
public sealed class ShowOfferImpactExecutor(WidgetModel navigation) : IImpactExecutor<IImpactShowOffer>
{
    public ImpactType Id => ImpactType.ImpNotifyOffer;

    public void Execute(IImpactShowOffer data) => navigation.ShowOffer(data.OfferId, isUnasked: true);
}

/// <summary>Advertises a gacha in the offer dialog.</summary>
public sealed class ShowGachaImpactExecutor(IGuiService gui) : IImpactExecutor<IImpactShowGacha>
{
    public ImpactType Id => ImpactType.ImpNotifyGacha;

    public void Execute(IImpactShowGacha data)
    {
        var dialog = gui.GetData<OfferDialogModel>();
        // The model gets its own window handle as well as the gacha's id, and gets them before
        // Show, so the dialog never opens without its content.
        dialog.Model.SetGacha(dialog, data.GachaId);
        dialog.Show();
    }
}

/// <summary>Asks the player to rate the game.</summary>
public sealed class ShowRatingImpactExecutor(IGuiService gui) : IImpactExecutor<IImpactRating>
{
    public ImpactType Id => ImpactType.ImpRating;

    public void Execute(IImpactRating data) => gui.GetData<RateAppModel>().Show();
}

/// <summary>Tells the player that the game is going to send notifications.</summary>
public sealed class ShowPushRequestImpactExecutor(IGuiService gui, IClientLogicContext context)
    : ClientImpactExecutor<IImpactShowOffer>(context.Logic)
{
    public override ImpactType Id => ImpactType.ImpPushRequest;

    /// <summary>
    /// The data isn't read: the texts come from two fixed ids, whatever offer the impact names.
    /// </summary>
    protected override void OnExecuted(IImpactShowOffer data) =>
        gui.GetData<UniversalDialogModel>().Show(model => model.Init(HardCodeIds.PushRequestTitle, HardCodeIds.PushRequestDesc, null));
}
