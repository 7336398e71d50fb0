/*
 * Joins one unit's design record with the player's state record and turns changes of that record
 * into badges. Attach runs from the constructor or when the record joins the roster: it subscribes
 * to levels, stars and shards, publishes an AbilityData for each ability and hands the record to
 * EquipmentModel. Detach ends those subscriptions when the record leaves. EquipmentModel answers
 * later, through UpdateParam, because it rebuilds its slots at the end of the frame. The level,
 * star and equipment badges go through SetBadge, which marks the unit as news only once Settle has
 * finished.
 */
using Base;
using Client.Framework.Widgets;
using Engine.Loop;
using Gui;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Systems.Common;

namespace Client.Models;

/// <summary>Follows one unit's state record and keeps its badges up to date.</summary>
public sealed class UnitModel : IUnitModel, IDisposable
{
    private readonly ModelHelper _helper;
    private readonly IUnitsStatic _static;
    private readonly IUnitsStateClient _state;
    private readonly bool _isAssist;
    private readonly Dictionary<int, ObservableValue<AbilityData>> _abilities = [];
    private readonly EquipmentModel _equipment;
    private readonly DisposableList _recordSubscriptions = [];
    private readonly IDisposable? _rosterSubscription;
    private readonly Routine _settling;
    private bool _isSettled;

    public UnitModel(ModelHelper helper, GameLoop loop, int unitId, bool isAssist)
    {
        _helper = helper;
        _static = helper.Static.UnitsStatic;
        _state = helper.State.UnitsState;
        _isAssist = isAssist;
        Unit = _static.Units[unitId];
        _equipment = new EquipmentModel(helper.State, loop);
        _equipment.UpdateParam += UpdateEquipmentBadge;
        if ((isAssist ? _state.Assist.Value : _state.Units.FirstOrDefault(unit => unit.Id == unitId)) is { } data)
        {
            Attach(data);
        }

        // The assist model does not follow the roster; UnitsModel builds a new model when the
        // assist changes.
        _rosterSubscription = isAssist ? null : _state.Units.Changes.Subscribe(OnRosterChanged);
        _settling = loop.Start(Settle());
    }

    public IUnit Unit { get; }

    public IUnitDataClient? Data { get; private set; }

    public int[] AbilityIds => [.. _abilities.Keys];

    public IObservableValue<IReadOnlyList<int>?> EquipmentItems => _equipment.CurrentItems;

    // The state logs an error when it is asked for a step above the last.
    public IRarity? NextRarity => Stars < CountStars ? _state.GetNextRarity(Unit.Id, Stars) : null;

    public int CountStars => Unit.Rarities.HighestStars();

    public bool IsEquipmentMax => Data != null && Unit.IsLastEquipmentStep(Data.EquipmentStars.Value);

    /// <summary>
    /// At the highest star NextRarity is null, and a comparison with null is false, so no separate
    /// check for the last star is needed.
    /// </summary>
    public bool CanRaiseStars => Stars > 0 && Data!.Shards.Value >= NextRarity?.Shards;

    /// <summary>
    /// IsEquipmentFull must come first: it requires Stars above 0, which guarantees that Data is
    /// not null when the price is read.
    /// </summary>
    public bool CanRaiseEquipment =>
        IsEquipmentFull && _helper.GetAvailablePrice(Unit.Id, [.. GetEquipmentRarity(Data!.EquipmentStars.Value).Prices.Values]);

    public IEnumerable<int> AllEquipmentItems => Unit.Equipment.Values.Select(piece => piece.ItemId);

    public IEnumerable<int> AllMoneys => Unit.EquipmentRarities.Values.SelectMany(MoneysOf);

    /// <summary>The items of the current equipment step that are neither worn nor held.</summary>
    public int[] CurrentItems =>
    [
        .. _equipment.Items
            .Where(slot => slot.Value.Value is { HasItem: false, IsSet: false })
            .Select(slot => GetEqupment(Data!.EquipmentStars.Value, slot.Key)!.ItemId),
    ];

    public IEnumerable<int> CurrentMoneys => Data != null && Unit.EquipmentRarities.WithStars(Data.EquipmentStars.Value) is { } step ? MoneysOf(step) : [];

    /// <summary>
    /// 0 both without a record and with a record that holds only shards, so "Stars &gt; 0" means
    /// that the unit is owned.
    /// </summary>
    private int Stars => Data?.Stars.Value ?? 0;

    /// <summary>
    /// All is true for an empty set, and the slots are empty while a rebuild is pending. The null
    /// check on EquipmentItems keeps that moment from counting as full.
    /// </summary>
    private bool IsEquipmentFull => Stars > 0 && !IsEquipmentMax && EquipmentItems.Value != null && _equipment.Items.Values.All(slot => slot.Value.IsSet);

    /// <summary>
    /// Throws for an id outside AbilityIds, which stays empty until a record is first attached.
    /// </summary>
    public IObservableValue<AbilityData> GetAbility(int abilityId) => _abilities[abilityId];

    public IObservableValue<EquipmentData> GetEquipmentData(int slot) => _equipment.Items[slot];

    /// <summary>
    /// One above the number of priced and unpriced rows: a table with steps 1 to 4 gives 5, the
    /// value that GetEquipmentRarity accepts as finished.
    /// </summary>
    public int GetMaxEquipmentRarity() => Unit.EquipmentRarities.Count + 1;

    public IRarity GetRarity(int stars) => Unit.Rarities.WithStars(stars) ?? ReportMissingStep(stars);

    /// <summary>
    /// With steps 1 to 4 in the table, 3 returns its own step, 5 falls back to step 4, 7 is
    /// reported as an error, and 0 gives a blank record without a report.
    /// </summary>
    public IRarity GetEquipmentRarity(int stars) =>
        Unit.EquipmentRarities.WithStars(stars)
        // Without a closing step in the design data, finished equipment looks as in its last step.
        ?? (stars == GetMaxEquipmentRarity() ? Unit.EquipmentRarities.WithStars(Unit.EquipmentRarities.HighestStars()) : null)
        ?? (stars > 0 ? ReportMissingStep(stars) : new ErrorStaticEntity());

    public IEquipment? GetEqupment(int stars, int slot) => Unit.Equipment.Values.FirstOrDefault(piece => piece.Stars == stars && piece.Slot == slot);

    public IEnumerable<int> GetPerks() => _static.Perks.Values.Where(perk => perk.UnitId == Unit.Id).Select(perk => perk.Id);

    public void Dispose()
    {
        _settling.Stop();
        _rosterSubscription?.Dispose();
        _recordSubscriptions.Dispose();
        _equipment.Dispose();
    }

    private static IEnumerable<int> MoneysOf(IRarity step) => step.Prices.Values.Select(price => price.MoneyType);

    // Upgrades that were already possible when the game started do not mark the unit as new.
    private IEnumerator<Wait?> Settle()
    {
        // The first equipment rebuild also waits for the end of this frame and then updates its
        // badge. The second wait lets that update pass before news counts.
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        _isSettled = true;
    }

    // When a unit joins, the logic replaces the record that held its shards: a removal, then an addition.
    private void OnRosterChanged(ListChange<IUnitDataClient> change)
    {
        // An addition is ignored while a record is attached. A removal is matched by the record
        // itself, not by its id, so the removal of another record with the same id does not detach
        // this one.
        if (change.Kind == CollectionChangeKind.Add && Data == null && change.Value.Id == Unit.Id)
        {
            Attach(change.Value);
        }
        else if (change.Kind == CollectionChangeKind.Remove && change.Value == Data)
        {
            Detach();
        }
    }

    private void Attach(IUnitDataClient data)
    {
        // Must be set before the subscriptions: Subscribe delivers the current value at once, and
        // the badge methods read Data without a null check.
        Data = data;
        // In each pair one Subscribe paints the badge straight away and its partner listens for
        // changes only, so attaching does not compute the same badge twice.
        _recordSubscriptions.Add(_helper.State.PlayerState.Level.Subscribe(_ => UpdateLevelBadge()));
        _recordSubscriptions.Add(data.Level.SubscribeToChanges(_ => UpdateLevelBadge()));
        _recordSubscriptions.Add(data.Stars.Subscribe(_ => UpdateStarsBadge()));
        _recordSubscriptions.Add(data.Shards.SubscribeToChanges(_ => UpdateStarsBadge()));
        foreach (var ability in _static.Abilities.Values.Where(ability => ability.Params?.UnitId == Unit.Id))
        {
            FollowAbility(data, ability);
        }

        // UnitPerkModel looks the record up in the roster and would throw for an assist unit that
        // is not there. The ability models take their ids from _abilities, so the loop above has
        // to run first.
        if (!_isAssist)
        {
            _recordSubscriptions.AddRange(_abilities.Keys.Select(id => new UnitAbilityModel(_helper, _state, data, id)));
            _recordSubscriptions.AddRange(_static.Perks.Keys.Select(id => new UnitPerkModel(_helper, _state, Unit.Id, id)));
        }

        _equipment.SetData(data);
    }

    private void Detach()
    {
        // The subscriptions end before Data becomes null, since their callbacks rely on it.
        _recordSubscriptions.Dispose();
        _equipment.Clear();
        Data = null;
        _helper.Service.RefreshObjectId(UnitBadges.Availability(Unit.Id));
    }

    private void FollowAbility(IUnitDataClient data, IAbility ability)
    {
        var level = data.GetAbilitiesProperty(ability.Params!.Mode);
        // Read combines both levels, so a change of either one publishes a new record. An ability
        // without a level is shown as level 0.
        var published = _abilities[ability.Id] = new ObservableValue<AbilityData>(Read());
        _recordSubscriptions.Add(level.SubscribeToChanges(_ => published.Value = Read()));
        _recordSubscriptions.Add(data.Level.SubscribeToChanges(_ => published.Value = Read()));

        AbilityData Read() => new(level.Value ?? 0, data.Level.Value, _static.AbilityLevels.Count);
    }

    // A unit that is known only by its shards has level 0 and cannot be raised.
    private void UpdateLevelBadge()
    {
        // The unit may not pass the player's level or the end of the level table. With player
        // level 30 and 60 rows the cap is 30: a unit at 29 can be raised, one at 30 cannot.
        var cap = Math.Min(_helper.State.PlayerState.Level.Value, _static.UnitLevels.Count);
        var canRaise = Data!.Level.Value > 0 && Data.Level.Value < cap;
        SetBadge(CounterNodeId.Level, canRaise, isNews: canRaise);
    }

    private void UpdateStarsBadge()
    {
        // Enough shards light the badge even at 0 stars, when the unit is not yet owned, but only
        // an owned unit is marked as news.
        var isReady = Data!.Shards.Value >= NextRarity?.Shards;
        SetBadge(CounterNodeId.Stars, isReady, isNews: isReady && Stars > 0);
    }

    private void UpdateEquipmentBadge()
    {
        // A held item for an unfilled slot lights the badge and is news for an owned unit. A full
        // set lights it too, without being news and without a look at the price, which
        // CanRaiseEquipment checks.
        var canPutOn = _equipment.Items.Values.Any(slot => slot.Value is { HasItem: true, IsSet: false });
        SetBadge(CounterNodeId.Equip, canPutOn || IsEquipmentFull, isNews: canPutOn && Stars > 0);
    }

    private void SetBadge(CounterNodeId kind, bool isLit, bool isNews)
    {
        _helper.SetBadge(isLit, CounterNodeId.Unit, Unit.Id, kind);
        if (isNews && _isSettled)
        {
            _helper.Service.SetObjectId(UnitBadges.Availability(Unit.Id));
        }
    }

    private ErrorStaticEntity ReportMissingStep(int stars) => ErrorStaticEntity.Report($"no equipment rarity for unitid = {Unit.Id} stars = {stars}");
}
