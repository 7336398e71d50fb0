/*
 * Turns a reward into one display record and paints it. The SetData overloads resolve an id and
 * route it to the setter for items, money or shards. That setter looks up the details, remembers
 * the kind and id for ClickInfo, and passes the record to Show. Show paints the default parts
 * first and then the overrides for that kind, so an override wins where both use the same control.
 * The handler must be injected before a reward is set, and the model before a click.
 */
using Client.Framework.Resources;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Canvas;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Framework.Widgets;

/// <summary>One reward: its icon, title and amount. A click on it can open the matching information dialog.</summary>
public sealed class DropComponent : BaseWidgetComponent
{
    private const string ShardsLabelPrefix = "units_shards_";

    private readonly DefaultData _default = new();
    private readonly List<OverrideData> _overrides = [];
    private readonly StateTransitionContainer? _state = null;
    private readonly bool _isShortInfo = false;
    private DropType _type;
    private int _id;

    public void SetData(IDrop drop, IFormula? formula)
    {
        // Shards take the unit id through the default arm. Any other unlisted kind gets there too,
        // but SetKind then rejects it.
        var id = drop.Type switch
        {
            DropType.Inventory => drop.InventoryId,
            DropType.Money => drop.MoneyId,
            _ => drop.UnitId,
        };
        SetKind(drop.Type, id, (int)Handler.Calculator.Calculate(formula));
    }

    /// <param name="id">For a money this is its scorer id, not its money id.</param>
    public void SetData(int id, DropType dropType, int value) =>
        SetKind(dropType, dropType == DropType.Money ? Handler.GetMoneyForScorer(id).Id : id, value);

    /// <summary>
    /// Expects a money id; a scorer id has to go through the SetData overload that converts it.
    /// </summary>
    public void SetMoney(int id, int value)
    {
        var money = Handler.GetMoney(id);
        Select(DropType.Money, id);
        Show(new Look(DropType.Money, money.Title, money.IconId, null, value));
    }

    public void SetInventory(int id, int value)
    {
        var item = Handler.GetInventoryItem(id);
        Select(DropType.Inventory, id);
        Show(new Look(DropType.Inventory, item.Title, item.IconOrvanId, item.BackOrvanId, value));
    }

    public void SetUnit(int id, int value)
    {
        var unit = Handler.UnitStatic.Units[id];
        Select(DropType.Shard, id);
        // The title is looked up by a composed key: an OrvanId of "abc" asks for
        // "units_shards_abc". A missing text leaves the title null.
        Show(new Look(DropType.Shard, Handler.GetText(ShardsLabelPrefix + unit.OrvanId)?.Text, unit.OrvanId, null, value));
    }

    /// <summary>Changes neither the visual state nor what a click opens.</summary>
    public void SetExp(int value) => Show(new Look(DropType.Money, "", "exp_icon", null, value));

    public void SetNeeded(bool needed) => _state?.SetState(needed ? "Needed" : "NoNeeded");

    /// <summary>Marks a reward that the player gets only sometimes.</summary>
    public void SetChance(bool isChance) => _state?.SetState(isChance ? "Chance" : "Certain");

    public void ClickInfo()
    {
        // The kind decides whether the id is read as an item, a money or a unit; other kinds open
        // nothing.
        switch (_type)
        {
            case DropType.Inventory:
                Model.OpenItemInfo(_id, _isShortInfo);
                break;
            case DropType.Money:
                Model.OpenMoneyInfo(_id, _isShortInfo);
                break;
            case DropType.Shard:
                Model.OpenUnitInfo(_id, _isShortInfo);
                break;
        }
    }

    private void SetKind(DropType type, int id, int value)
    {
        // The setter is picked before anything changes, so an unsupported kind throws while the
        // previous reward is still intact.
        Action<int, int> show = type switch
        {
            DropType.Inventory => SetInventory,
            DropType.Money => SetMoney,
            DropType.Shard => SetUnit,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };
        // Each reward set through SetData starts as not needed, so a caller must call
        // SetNeeded(true) after it, not before.
        SetNeeded(false);
        show(id, value);
    }

    private void Select(DropType type, int id)
    {
        // Kind and id must change together, because ClickInfo interprets one by the other.
        _type = type;
        _id = id;
        _state?.SetState(type);
    }

    private void Show(Look look)
    {
        _default.Common.Show(look, _default.IconTypeOf(look.Type), Handler);
        // Several overrides may name the same kind; they are applied in list order, each with its
        // own picture type.
        foreach (var extra in _overrides.Where(extra => extra.Drop == look.Type))
        {
            extra.Common.Show(look, extra.Type, Handler);
        }
    }

    /// <summary>
    /// Carries the values of one reward, so that the default parts and the overrides paint from the
    /// same data.
    /// </summary>
    internal readonly record struct Look(DropType Type, string? Title, string? IconId, string? BackgroundId, int Value);

    /// <summary>The parts that show a drop; any may be left out.</summary>
    public sealed class Common
    {
        private readonly LogicTextComponent? _value = null;
        private readonly LogicTextComponent? _title = null;
        private readonly Image? _icon = null;
        private readonly Image? _fonIcon = null;

        /// <summary>Shows a picture that grows with the amount: a coin, a pile, a sack.</summary>
        private readonly bool _overrideMoney = false;

        internal void Show(Look look, ResourceType iconType, ViewDataHandler handler)
        {
            _title?.SetArgs(look.Title);
            _value?.SetAmount(look.Value);
            // Money and shards come without a background, so its object is hidden here; it is
            // switched on again when an item brings one.
            _fonIcon?.Object.SetActive(!string.IsNullOrEmpty(look.BackgroundId));
            if (!string.IsNullOrEmpty(look.BackgroundId))
            {
                ItemViewUtility.SetValue(_fonIcon, look.BackgroundId, ResourceType.Default);
            }

            // With the amount-dependent picture, shards of all units share one icon id, so 50
            // shards ask for "icon_shards" with 50 instead of the unit's own picture.
            var iconId = _overrideMoney ? handler.GetSettingsMoneyIcon(look.Type == DropType.Shard ? "icon_shards" : look.IconId, look.Value) : look.IconId;
            ItemViewUtility.SetValue(_icon, iconId, iconType);
        }
    }

    /// <summary>The look of every kind of drop, with the picture type of each kind.</summary>
    public sealed class DefaultData
    {
        private readonly ResourceType _shards = ResourceType.Shard;
        private readonly ResourceType _inventory = ResourceType.Default;
        private readonly ResourceType _money = ResourceType.Default;

        public Common Common { get; init; } = new();

        internal ResourceType IconTypeOf(DropType type) => type switch
        {
            DropType.Shard => _shards,
            DropType.Inventory => _inventory,
            _ => _money,
        };
    }

    /// <summary>A further look for one kind of drop, applied after the default one.</summary>
    public sealed class OverrideData
    {
        public DropType Drop { get; init; }

        public ResourceType Type { get; init; } = ResourceType.Shard;

        public Common Common { get; init; } = new();
    }
}
