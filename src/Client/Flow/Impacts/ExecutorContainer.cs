using Client.Flow;

namespace Impacts;

/// <summary>The client's executors for the impacts of the meta game.</summary>
public sealed class ExecutorContainer
{
    public required MoveTeamImpactExecutor MoveTeam { get; set; }

    public required CutSceneImpactExecutor CutScene { get; set; }

    public required ShowOfferImpactExecutor ShowOffer { get; set; }

    public required ShowPushRequestImpactExecutor PushRequest { get; set; }

    public required ShowGachaImpactExecutor ShowGacha { get; set; }
}
