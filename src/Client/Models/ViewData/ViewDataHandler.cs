using Base;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Services;
using Engine.Assets;
using Engine.Templates;
using Engine.Text;
using RiziVuder;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>
/// The lookup service of the views: state, design data, texts, pictures and sounds. The form built from the design data alone,
/// which exists before the logic does, serves only <see cref="GetText"/>.
/// </summary>
public sealed class ViewDataHandler
{
    private readonly IAudioService _audio = null!;
    private readonly IResourceService _resources = null!;
    private readonly IStateData _state = null!;
    private TextIndex _texts = null!;
    private ObservableValue<long?>? _experience;

    public ViewDataHandler(IStaticData staticData) => SetStatic(staticData);

    public ViewDataHandler(IAudioService audio, IResourceService resource, IStateData state, ILogicAPI logic, IEmulateLogicContext emulate)
    {
        _audio = audio;
        _resources = resource;
        _state = state;
        _texts = new TextIndex(Settings);
        Logic = logic;
        Calculator = new CalculateProcessor(emulate);
    }

    public IUnitsModel UnitsModel { get; set; } = null!;

    public CalculateProcessor Calculator { get; } = null!;

    public ILogicAPI Logic { get; } = null!;

    public IExplorerStateClient Explorer => _state.ExplorerState;

    public IUnitsStateClient Units => _state.UnitsState;

    public IInventoryStateClient Inventory => _state.InventoryState;

    public IScorersStateClient Scorers => _state.ScorersState;

    public IShopStateClient Shop => _state.ShopState;

    public IPlayerStateClient Player => _state.PlayerState;

    public ISettingsStatic Settings => _state.SettingsState.SettingsStatic;

    public IBattleStatic BattleSettings => _state.BattleState.StaticStatic;

    public IUnitsStatic UnitStatic => Units.StaticStatic;

    public IReadOnlyDictionary<int, IZone> Zones => Explorer.StaticStatic.Zones;

    public IReadOnlyDictionary<int, IGacha> Gacha => Inventory.StaticStatic.GachaItems;

    public IReadOnlyDictionary<int, IUnitClass> Classes => UnitStatic.UnitClasses;

    public IObservableDictionary<int, int> InventoryItems => Inventory.Inventories;

    public IReadOnlyDictionary<int, IGood> Goods => Shop.StaticStatic.Goods;

    public IReadOnlyDictionary<int, IGoodGroup> GoodGroups => Shop.StaticStatic.GoodGroups;

    public void SetStatic(IStaticData staticData) => _texts = new TextIndex(staticData.SettingsStatic);

    /// <summary>Reports an unknown label and returns null for it.</summary>
    public IUIText? GetText(string label) => _texts.Find(label);

    public IBuilding GetBuilding(int id) => Settings.Buildings.GetValueOrDefault(id) ?? ErrorStaticEntity.Report($"Нет здания с id = [{id}]");

    public IMoney GetMoney(int moneyType) => Scorers.StaticStatic.Moneys.GetValueOrDefault(moneyType) ?? ErrorStaticEntity.ReportMoney(moneyType);

    public IMoney GetMoneyForScorer(int scorerId) =>
        Scorers.StaticStatic.Moneys.Values.FirstOrDefault(money => money.ScorerId == scorerId) ?? ErrorStaticEntity.ReportMoney(scorerId);

    public IPerk GetPerk(int id) => UnitStatic.Perks.GetValueOrDefault(id) ?? ErrorStaticEntity.Report($"no perk Id = {id}");

    public IInteractiveObject GetInteractiveObject(int id) =>
        Explorer.StaticStatic.Objects.GetValueOrDefault(id) ?? ErrorStaticEntity.Report($"no interactive object for id = {id}");

    public IZone GetZoneId(int zoneId) => Zones.GetValueOrDefault(zoneId) ?? new ErrorStaticEntity();

    public IUIWindow? GetWindow(string id) => Settings.Windows.Values.FirstOrDefault(window => window.OrvanId == id);

    public IBattleParam? GetBattleParam(string paramType) => BattleSettings.BattleParams.Values.FirstOrDefault(param => param.Label == paramType);

    public IWorld? GetWorld(int id) => Explorer.StaticStatic.Worlds.Values.FirstOrDefault(world => world.Id == id);

    public IInventory GetInventoryItem(int id) => Inventory.StaticStatic.Inventories[id];

    public IOffer GetOffer(int id) => Shop.StaticStatic.Offers[id];

    public IAbility GetAbility(int id) => UnitStatic.Abilities[id];

    public int GetScorer(int scorerId) => (int)Scorers.Values.GetValueOrDefault(scorerId);

    public IPrice[] GetUpgradeAbilityCost(int current, AbilityType type) => Units.GetAbilityPrices(current, type);

    /// <summary>The name of the picture that shows this amount of a money: a coin, a pile, a sack.</summary>
    public string GetSettingsMoneyIcon(string? icon, int amount) => $"{icon}_{_state.SettingsState.GetSettingsMoneyIcon(amount)}";

    public string? GetHelpData(int id, HelpObjectType type) => type switch
    {
        HelpObjectType.None => null,
        HelpObjectType.Building => GetBuilding(id).Description,
        HelpObjectType.Text => Settings.Texts[id].Text,
        _ => ErrorStaticEntity.Report($"Нет в settings.ui_text элемента с id = {id}").Title,
    };

    /// <summary>
    /// The live value of a scorer, wherever its domain keeps it. A stage scorer outside a run and a battle scorer outside a battle
    /// get a fixed value, so ask again when a run or battle starts or ends.
    /// </summary>
    public IObservableValue<long?> GetScorerProperty(int scorerId)
    {
        var scorer = Scorers.StaticStatic.Scorers[scorerId];
        return scorer.Domain switch
        {
            ScorerType.Common => Scorers.GetValuesProperty(scorerId),
            ScorerType.Level when Explorer.IsRun.Value => Explorer.Stages[Explorer.StageId.Value].GetValuesProperty(scorerId),
            ScorerType.Level => new ObservableValue<long?>(scorerId == Scorers.StaminaIdStatic ? SumTeamStamina() : 0),
            ScorerType.Battle when _state.BattleState.Data.Value != null => Scorers.GetBattleValuesProperty(scorerId),
            ScorerType.Impact when scorer.Label == HardCodeIds.Exp => _experience ??= FollowExperience(),
            ScorerType.Battle or ScorerType.Impact => new ObservableValue<long?>(null),
            _ => throw new ArgumentOutOfRangeException(nameof(scorerId), scorerId, $"The scorer has the domain {scorer.Domain}"),
        };
    }

    /// <param name="isCommon">Includes the common offers.</param>
    public IEnumerable<int> GetActiveOffers(bool isCommon) => Shop.StaticStatic.GetActiveOffers(Logic, isCommon);

    public IEnumerable<int> GetMobAbilities(int mobId) =>
        ShownAbilities.Where(ability => ability.Params?.MobId == mobId).OrderBy(ability => ability.Params!.Mode).Select(ability => ability.Id);

    /// <summary>The unit's familiar attack and its ultimate, as far as it has them.</summary>
    public IReadOnlyList<int> GetFamiliarAbilities(int unitId)
    {
        return [.. FirstOf(AbilityType.UpgradeAttack), .. FirstOf(AbilityType.Ultimate)];

        IEnumerable<int> FirstOf(AbilityType mode) =>
            ShownAbilities.Where(ability => ability.Params?.UnitId == unitId && ability.Params.Mode == mode).Select(ability => ability.Id).Take(1);
    }

    public IEnumerable<int> GetStageForZone(int zoneId) =>
        Explorer.StagesStatic.Where(stage => stage.Value.ZoneId == zoneId).Select(stage => stage.Key);

    /// <summary>Always true.</summary>
    public bool IsRestricted(ICondition? condition) => true;

    /// <summary>Always null: units have no skills beside their abilities.</summary>
    public IEnumerable<IAbility>? GetSkills(int id) => null;

    public Picture? GetIcon(string? id, ResourceType type)
    {
        try
        {
            return _resources.GetSync<Picture>(ResourceUtility.BuildId(id, type));
        }
        catch (Exception fault)
        {
            ErrorUtility.SendError(fault);
            return null;
        }
    }

    public Template? GetGameObject(string id) => _resources.GetSync<Template>(id);

    public Font? GetFont(string name) => _resources.GetSync<Font>(name);

    public void PlaySound(string soundId) => _audio.Play(soundId);

    private IEnumerable<IAbility> ShownAbilities => UnitStatic.Abilities.Values.Where(ability => !ability.IsHidden);

    // The units take their places only when a run starts; until then the chosen team is the last one.
    private long SumTeamStamina() => Units.LastTeam.Where(member => member.Value > 0).Sum(member => Units.CalculateMaxStamina(member.Key));

    // The subscription ends with the state, which lives as long as this handler.
    private ObservableValue<long?> FollowExperience()
    {
        var experience = new ObservableValue<long?>(null);
        Player.Exp.Subscribe(value => experience.Value = value);
        return experience;
    }
}
