namespace Client.Personages;

/// <summary>The template data of a familiar's full-size form.</summary>
public sealed class FamiliarData : PersonageData
{
    private readonly List<AttackData> _abilitys = [];
    private readonly AnimationEventDefinition _moveFromMobEvents = new();

    public IReadOnlyList<AttackData> Abilitys => _abilitys;

    /// <summary>Events of the way back after a melee strike.</summary>
    public AnimationEventDefinition MoveFromMobEvents => _moveFromMobEvents;
}
