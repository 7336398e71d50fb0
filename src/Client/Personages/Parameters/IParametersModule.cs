namespace Client.Personages;

/// <summary>A character's id, art, place in the formation and role flags.</summary>
public interface IParametersModule
{
    int Id { get; }

    /// <summary>A unit's slot in the team; 0 for a mob.</summary>
    int Slot { get; }

    int Level { get; }

    /// <summary>The art id of the design record.</summary>
    string OrvanId { get; }

    int Rarity { get; }

    /// <summary>Set by the controller that places the character.</summary>
    int FormationIndex { get; set; }

    bool IsReserved { get; }

    /// <summary>Whether it is the assist unit.</summary>
    bool IsHelper { get; }

    bool IsBoss { get; }

    /// <summary>Whether a mob leaves the battle instead of dying.</summary>
    bool IsLeave { get; }
}
