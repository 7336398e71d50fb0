using Client.Framework.Widgets;
using Client.Models;
using Engine.Templates;

namespace Client.Screens.Units;

/// <summary>The next star of a perk: what it needs, what it gives and its price.</summary>
public sealed class PerkUpgradeView : BaseElement
{
    private readonly RarityStaticView _rarityView = new();
    private readonly PriceComponent _priceComponent = null!;

    /// <summary>The charges with the next star.</summary>
    private readonly LogicTextComponent? _nextCharges = null;

    /// <summary>Marks the place of the next star.</summary>
    private readonly SimpleStarsComponent? _nextStar = null;

    public TemplateEvent LevelUp { get; } = new();

    /// <param name="callback">Gets the perk id.</param>
    public void SetData(int unitId, int perkId, bool interacteble, Action<int> callback)
    {
        // Not from PerkStars: this runs in the notification of the property, which comes before that of the dictionary.
        var stars = Handler.UnitsModel.Get(unitId).Data!.GetPerkStarsProperty(perkId).Value ?? 0;
        var steps = Handler.GetPerk(perkId).Rarities;
        // The price of the next star stands in the step that the perk has now.
        if (steps.WithStars(stars) is not { } step)
        {
            return;
        }

        _rarityView.SetData(step);
        _nextStar?.SetData(stars + 1);
        _nextCharges?.SetArgs(steps.Values.Where(other => other.Stars <= stars + 1).Sum(other => other.Charges));
        _priceComponent.SetData(step.Prices, interacteble, () => callback(perkId));
    }

    public void InvokeEvent() => LevelUp.Invoke();
}
