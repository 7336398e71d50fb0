using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.State;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Starts and ends runs; shared by all callers.</summary>
[LogicElement(ElementType.Logic)]
public sealed class ExplorerLogic(
    ScorersAccessor scorers, ExplorerAccessor explorer, UnitsAccessor units, FormulaController formula, ScorersLogic scorersLogic, DropLogic drops, ImpactController impact)
{
    public static ExplorerLogic CreateClient(
        ScorersAccessor scorers,
        ExplorerAccessor explorer,
        UnitsAccessor units,
        FormulaController formula,
        ScorersLogic scorersLogic,
        ContextLogic context,
        DropLogic drops,
        ImpactController impact) => new(scorers, explorer, units, formula, scorersLogic, drops, impact);

    /// <summary>Assigns positions to the chosen team, including units that died in the last run.</summary>
    public void PlaceTeam()
    {
        var lastTeam = units.State.LastTeam;
        var team = lastTeam.Select(member => (Unit: units.GetUnit(member.Key).Data, Place: member.Value)).ToList();
        foreach (var (unit, place) in team)
        {
            // A unit that joined during an earlier run has a position without being in the last team.
            foreach (var other in units.State.Units.Where(other => place > 0 && other.ExplorerPosition == place && !lastTeam.ContainsKey(other.Id)))
            {
                other.ExplorerPosition = -1;
            }

            unit.ExplorerPosition = place;
            unit.Reserve = false;
        }
    }

    /// <summary>Team and reserve start fully healed, with all perk charges. The stamina is that of the team's members together.</summary>
    public void StartExplorer(int stageId)
    {
        var stage = explorer.GetStage(stageId);
        explorer.SetCurrentStage(stageId);
        explorer.State.PlayerBuffs.Clear();
        RevertObjects(stage);
        scorersLogic.ClearTemporaryScorers();

        var stamina = 0;
        foreach (var unitId in units.ExplorerUnits)
        {
            stamina += units.CalculateMaxStamina(unitId);
            RefillPerks(units.GetUnit(unitId).Data);
        }

        // Units outside the team are healed too.
        foreach (var unit in units.KnownUnits.Where(unit => unit.Stars > 0))
        {
            unit.CurrentHp = (float)units.CalculateMaxHp(unit, formula, new FormulaContext { TargetData = new(unit.Id) }).Value;
        }

        foreach (var unit in units.ReserveUnits)
        {
            RefillPerks(unit);
        }

        stage.Values[scorers.StaminaId] = stamina;
    }

    public void FinishExplorer(bool victory)
    {
        units.State.Assist = null;
        if (victory)
        {
            // The stage is still current here, so the reward can refer to it.
            impact.ExecuteImpact(explorer.GetStageImpact(explorer.CurrentStage, init: false), impact.Empty, checkCondition: true);
        }

        CloseRun();
    }

    /// <summary>Ends a run. Units whose shards were completed in it join now.</summary>
    public void CloseRun()
    {
        drops.UpdateUnitsDrop();
        explorer.ClearCurrentStage();
    }

    private void RefillPerks(IUnitData unit)
    {
        foreach (var (perkId, _) in unit.PerkStars)
        {
            // Newer design data can lack a perk that the unit still has.
            if (units.Static.Perks.ContainsKey(perkId))
            {
                unit.PerkCharges[perkId] = units.CalculatePerkCharges(unit.Id, perkId);
            }
        }
    }

    private void RevertObjects(IStageData stage)
    {
        foreach (var id in stage.ObjectAvailibility.Select(item => item.Key).ToList())
        {
            if (!explorer.Objects.TryGetValue(id, out var design))
            {
                Logger.Error($"No object id = {id} in stageId = {stage.StageId}", this);
            }
            else if (design.Revert)
            {
                stage.ObjectAvailibility.Remove(id);
            }
        }
    }
}
