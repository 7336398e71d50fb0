/*
 * Picks one of three layouts for a gacha and fills its slots with promoted prizes. SetData loads
 * the static data, shows or hides the bonus unit, and derives the layout type; ShowLayout then
 * activates the matching group, moves the picture to that group's place and hands out the prizes.
 * Static is null until SetData has run.
 */
using System.Numerics;
using Client.Framework.Widgets;
using Client.Screens.Units;
using Engine.Canvas;
using RiziVuder.Logic.Static;

namespace Client.Screens.Meta;

/// <summary>Shows the promoted prizes of a gacha in the layout that suits it.</summary>
public sealed class GachaContent : BaseElement
{
    private readonly UnitItemView _unit = null!;
    private readonly LogicTextComponent _garantiedText = null!;
    private readonly GachaSlotGroup[] _slots = [];

    /// <summary>Holds the gacha's picture; each layout gives it a place.</summary>
    private readonly RectTransform _content = null!;

    public enum GachaVisualType { Units = 0, Event = 1, Items = 2 }

    public IGacha Static { get; private set; } = null!;

    public void SetData(int gachaId)
    {
        Static = Handler.Gacha[gachaId];
        var hasBonus = Static.BonusUnitId > 0;
        _unit.Object.SetActive(hasBonus);
        _garantiedText.Object.SetActive(hasBonus);
        if (hasBonus)
        {
            // SetStatic both fills the unit view and returns it, which is where the title comes
            // from; the bonus quantity has to be calculated before it can be shown.
            _garantiedText.SetArgs(_unit.SetStatic(Static.BonusUnitId).Unit.Title, Handler.Calculator.Calculate(Static.BonusQuantity));
        }

        // A bonus unit decides first; without one, a single prize with a unit id is enough for the
        // unit layout, and only a gacha without such prizes gets the item layout.
        ShowLayout(hasBonus ? GachaVisualType.Event : Static.Items.Values.Any(item => item.UnitId > 0) ? GachaVisualType.Units : GachaVisualType.Items);
    }

    private void ShowLayout(GachaVisualType type)
    {
        var layout = _slots.FirstOrDefault(group => group.Id == type);
        foreach (var group in _slots)
        {
            // If no group has the wanted type, this switches all of them off.
            group.Container.Object.SetActive(group == layout);
        }

        _content.AnchoredPosition = layout?.Position ?? default;
        _content.SizeDelta = layout?.SizeDelta ?? default;
        if (layout == null)
        {
            return;
        }

        var promoted = Static.Items.Values.Where(item => item.IsPromo).ToList();
        // With 5 promoted prizes and 3 slots, a shuffled 3 are shown, so the choice can differ
        // between calls; with 3 or fewer, all appear in their stored order.
        var shown = promoted.Count > layout.Container.Count ? promoted.Shuffle().Take(layout.Container.Count) : promoted;
        layout.Container.SetData(shown, (item, slot) => slot.GetItemComponent<GachaDropItemView>().SetData(item));
    }

    /// <summary>One layout.</summary>
    public sealed class GachaSlotGroup
    {
        public GachaVisualType Id { get; init; }

        public StaticContainerHandler Container { get; init; } = null!;

        public Vector2 Position { get; init; }

        public Vector2 SizeDelta { get; init; }
    }
}
