/*
 * Lists a unit's perks and redraws a row whenever its record changes. Each row has two
 * subscriptions: one draws it through ShowPerk, the other announces a gained star. ShowPerk asks
 * GetState what the next star allows and passes the answer to the price and to the row's look.
 */
using Base;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;
using RiziVuder.Logic.Static;

namespace Client.Screens.Units;

/// <summary>A unit's perks, each with its next star. The command checks neither the last star nor the unit's stars; this window does.</summary>
public sealed class UnitUpgradePerkScreen : BaseWindow<UnitUpgradePerkModel>
{
    private readonly UnitItemView _unit = null!;
    private readonly SimpleContainerHandler _container = null!;

    public enum PerkState
    {
        Restriction = 0,
        Progress = 1,
        Max = 2,
    }

    /// <summary>
    /// Max is tested first, so a finished perk never shows as restricted. With 3 of 5 stars, a step
    /// that requires 4 unit stars and a unit with 2, the result is Restriction. If no step matches,
    /// the comparison with null is false and the result is Progress.
    /// </summary>
    public static PerkState GetState(IPerk perk, PerkModelData data) =>
        data.Stars >= data.MaxLevel ? PerkState.Max
        : data.UnitStars < perk.Rarities.WithStars(data.Stars)?.UpgradeRestriction ? PerkState.Restriction
        : PerkState.Progress;

    protected override void OnIniting(UnitUpgradePerkModel model)
    {
        _unit.SetStatic(model.Id);
        _container.SetData(model.PerkIds, (perkId, item) =>
        {
            Disposable.Add(model.GetPerk(perkId).Subscribe(data => ShowPerk(model, perkId, item, data)));
            // Listens to changes alone, so that opening the window does not raise the event.
            Disposable.Add(model.GetPerk(perkId).SubscribeToChanges(_ => item.GetItemComponent<PerkUpgradeView>().InvokeEvent()));
        });
    }

    protected override void OnDisposing() => _container.Clear();

    private static void ShowPerk(UnitUpgradePerkModel model, int perkId, IInitItemView item, PerkModelData data)
    {
        var perk = item.GetItemComponent<PerkItemView>();
        // Filled before GetState, which judges by the perk this view holds.
        perk.SetData(model.Id, perkId);
        var state = GetState(perk.Item, data);
        // Only Progress makes the price usable, which is what enforces both limits.
        item.GetItemComponent<PerkUpgradeView>().SetData(model.Id, perkId, state == PerkState.Progress, model.UpgradePerk);
        item.GetItemComponent<StateTransitionContainer>().SetState(state);
    }
}
