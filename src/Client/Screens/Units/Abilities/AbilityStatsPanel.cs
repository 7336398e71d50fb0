using Client.Framework.Widgets;
using Engine.Objects;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Screens.Units;

/// <summary>Lists the effects of an ability with their values for one unit, and on request how an upgrade changes them.</summary>
public sealed class AbilityStatsPanel : BaseElement
{
    private readonly StaticContainerHandler? _actionContainer = null;
    private readonly StaticContainerHandler? _buffContainer = null;

    /// <summary>Hides a container that gets no rows.</summary>
    private readonly bool _isDisableContainers = false;

    /// <summary>What surrounds the rows; it is hidden when there are none.</summary>
    private readonly SceneObject? _frame = null;

    private List<IAblityActionBlock> _effects = [];

    public void SetData(int unitId, IReadOnlyDictionary<int, IAbilityAction>? abilityInfos)
    {
        var actions = abilityInfos?.Values ?? [];
        _effects = [.. actions.Where(action => Handler.Logic.CheckUnit(action.Condition, unitId)).Select(action => action.Block).OfType<IAblityActionBlock>()];
        _frame?.SetActive(_effects.Exists(effect => effect.Template is AbilityActionType.Action or AbilityActionType.Buff));
        Fill(_actionContainer, AbilityActionType.Action, (effect, row) =>
        {
            var info = Handler.Settings.AbilityActionInfo[effect.ActionInfoId];
            row.SetData(info.Title, info.Description, info.OrvanId).SetValue(Math.Abs(ValueOf(effect, unitId))).SetUpgrade(0);
        });
        Fill(_buffContainer, AbilityActionType.Buff, (effect, row) =>
        {
            var buff = Handler.BattleSettings.Buffs[effect.BuffId];
            row.SetData(buff.Title, buff.Description, buff.OrvanId).SetValue(ValueOf(effect, unitId)).SetUpgrade(0);
        });
    }

    /// <summary>Marks how much each listed value differs at another level.</summary>
    public void SetUpgrade(int unitId, int level, UpgradeType upgradeType)
    {
        Fill(_actionContainer, AbilityActionType.Action, Mark);
        Fill(_buffContainer, AbilityActionType.Buff, Mark);

        // Both values are truncated first, so the mark is the difference between the numbers that the player sees.
        void Mark(IAblityActionBlock effect, StatViewComponent row) => row.SetUpgrade(ValueOf(effect, unitId, (upgradeType, level)) - ValueOf(effect, unitId));
    }

    private void Fill(StaticContainerHandler? container, AbilityActionType type, Action<IAblityActionBlock, StatViewComponent> show)
    {
        var effects = _effects.FindAll(effect => effect.Template == type);
        container?.Object.SetActive(effects.Count > 0 || !_isDisableContainers);
        container?.SetData(effects, (effect, slot) => show(effect, slot.GetItemComponent<StatViewComponent>()));
    }

    private int ValueOf(IAblityActionBlock effect, int unitId, (UpgradeType, int)? upgrade = null) =>
        (int)Handler.Calculator.CalculateParam(unitId, effect.Value, upgrade);
}
