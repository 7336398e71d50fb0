using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;
using TurnBasedLogic.Core.Collections;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Resolves where each scorer's value is stored. Stage 0 means the current run's stage.</summary>
[LogicElement(ElementType.Logic)]
public sealed class ScorersLogic(ScorersAccessor scorers, ExplorerAccessor explorer)
{
    public static ScorersLogic CreateClient(BattleAccessor battle, ScorersAccessor scorers, ExplorerAccessor explorer) => new(scorers, explorer);

    /// <summary>Returns the writable map that holds the scorer, or null for a stage scorer outside a run.</summary>
    public ILogicDictionary<int, long>? GetScrorerMap(int id, int stageId)
    {
        var map = FindMap(id, stageId, out var domain);
        if (map == null)
        {
            return domain == ScorerType.Level ? null : throw new ArgumentOutOfRangeException(nameof(id), domain, $"Scorer {id} has an unsupported domain");
        }

        map.GetOrCreate(id);
        return map;
    }

    /// <summary>Whether the scorer can be written now; a stage scorer cannot be outside a run.</summary>
    public bool HasPlace(int id) => scorers.Static.Scorers[id].Domain != ScorerType.Level || explorer.CurrentStage != -1;

    public long GetScorer(int id, int stageId) => FindMap(id, stageId, out _) is { } map && map.TryGetValue(id, out var value) ? value : 0;

    /// <summary>Clears the scorers that last for one run only.</summary>
    public void ClearTemporaryScorers()
    {
        foreach (var (id, scorer) in scorers.Static.Scorers)
        {
            if (!scorer.Temporary)
            {
                continue;
            }

            if (scorer.Domain == ScorerType.Level)
            {
                explorer.State.Stages[explorer.CurrentStage].Values.Remove(id);
            }
            else if (scorer.Domain == ScorerType.Common)
            {
                scorers.State.Values.Remove(id);
            }
        }
    }

    /// <summary>Whether the scorer's changes are written to the player's log.</summary>
    public bool HasLog(int dataId) => scorers.Static.Scorers[dataId].Log;

    private ILogicDictionary<int, long>? FindMap(int id, int stageId, out ScorerType domain)
    {
        domain = scorers.Static.Scorers[id].Domain;
        return domain switch
        {
            ScorerType.Common => scorers.State.Values,
            ScorerType.Battle => scorers.State.BattleValues,
            ScorerType.Impact => scorers.State.ImpactValues,
            ScorerType.Level => FindStageMap(id, stageId == 0 ? explorer.CurrentStage : stageId),
            _ => null,
        };
    }

    private ILogicDictionary<int, long>? FindStageMap(int id, int stageId)
    {
        if (stageId != -1)
        {
            return explorer.GetStage(stageId).Values;
        }

        Logger.Error($"Trying to read counter for stage outside explorer. id = {id}", this);
        return null;
    }
}
