namespace Harness;

/// <summary>Points of progress at which a test or a preview can begin. The simulated player plays up to them.</summary>
public enum NamedPlayer
{
    /// <summary>Has never played.</summary>
    New,

    /// <summary>Has finished the two opening stages and seen the hall's first lessons, but has spent nothing.</summary>
    Beginner,

    /// <summary>Has won the temples, and played to the end of that day: all buildings are open.</summary>
    Midgame,

    /// <summary>Has played for two months: all stages are done and all travellers have joined.</summary>
    Late,
}
