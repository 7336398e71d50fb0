using Base;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Engine.Templates;
using Gui;
using RiziVuder.Data;

namespace Client.Screens.Units;

/// <summary>The lower half of an ability's card: its effects, the step control and the price.</summary>
public sealed class AbilityUpgradeView : BaseWidgetComponent
{
    private readonly AbilityStatsPanel _upradeStats = null!;

    // A card that only ever shows a passive ability needs none of these.
    private readonly UpgradeProgressComponent? _levelProgress = null;
    private readonly PriceComponent? _price = null;

    /// <summary>Why no level can be bought: "UnitLevel", or "TopLevel" at the end of the table.</summary>
    private readonly StateTransitionContainer? _limit = null;

    private AbilityType _type;
    private Action<int, int>? _callback;
    private int _unitId;
    private int _abilityId;

    public TemplateEvent LevelUp { get; } = new();

    /// <param name="callback">Gets the ability id and the target level.</param>
    public void SetData(int unitId, int abilityId, AbilityData abilityData, Action<int, int> callback)
    {
        Disposables.Dispose();
        _callback = callback;
        _unitId = unitId;
        _abilityId = abilityId;
        var ability = Handler.GetAbility(abilityId);
        _type = ability.Params!.Mode;
        _levelProgress?.Init(abilityData.Level, abilityData.Level, abilityData.UnitLevel);
        _limit?.SetState(abilityData.Level < abilityData.MaxLevel ? "UnitLevel" : "TopLevel");
        RefreshEffects();
        if (_type != AbilityType.Passive && _levelProgress != null)
        {
            Disposables.Add(_levelProgress.UpgradeValue.Subscribe(UpdateCost));
        }
    }

    /// <summary>Reads the values again; those of a passive ability grow with the other abilities.</summary>
    public void RefreshEffects() => _upradeStats.SetData(_unitId, Handler.GetAbility(_abilityId).Actions);

    /// <summary>The step from a level costs the prices of that level's record.</summary>
    public void UpdateCost(int target)
    {
        if (target < 1 || _levelProgress is not { CurrentValue: var current })
        {
            return;
        }

        _upradeStats.SetUpgrade(_unitId, target, UpgradeTypeUtility.ToUpgradeType(_type));
        var prices = Enumerable.Range(current, Math.Max(0, target - current)).SelectMany(level => Handler.GetUpgradeAbilityCost(level, _type));
        _price?.SetData(prices, current < target, OnApply);
    }

    public void OnApply() => _callback?.Invoke(_abilityId, _levelProgress!.UpgradeValue.Value);

    public void OpenAbility() => Model.OpenAbility(_unitId, _abilityId);

    public void InvokeLevelUp() => LevelUp.Invoke();
}
