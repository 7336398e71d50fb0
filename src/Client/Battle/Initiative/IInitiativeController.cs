namespace Client.Battle;

/// <summary>How the queue has changed. Only <c>UpdateQueue</c> starts a turn.</summary>
public enum InitiativeQueueUpdateType { UpdateQueue = 0, Add = 1, Remove = 2, Change = 3 }

/// <summary>The order in which battle members act. Each counts down from its initiative, so a smaller value means more turns.</summary>
public interface IInitiativeController
{
    /// <summary>(0, false) when the queue is empty.</summary>
    (int id, bool isUnit) Current { get; }

    /// <summary><see cref="Current"/> until the first turn has been closed.</summary>
    (int id, bool isUnit) Last { get; }

    /// <summary>(-1, false) when there is no second member.</summary>
    (int id, bool isUnit) Next { get; }

    /// <summary>A new list, the current mover first.</summary>
    List<(int id, bool isUnit)> Queue { get; }

    void Initialize(IEnumerable<(int id, Func<int> getInitiative)> units, IEnumerable<(int id, Func<int> getInitiative)> mobs);

    /// <summary>Closes the current mover's turn.</summary>
    void Update();

    /// <summary>The current mover stays at the head until its turn is closed.</summary>
    void Remove(int id);

    void Add(int id, bool isUnit, Func<int> getInitiative);

    /// <summary>Adds to the member's remaining count; a negative value lets it act sooner.</summary>
    void Change(int id, int initiative);

    void ForceToFirst(int id);

    void ForceReset(int id);

    /// <summary>The turns to come if nothing else changes the order, the running one first. A quick member may appear twice before a slow one.</summary>
    List<(int id, bool isUnit)> GetNextTurns(int count);
}
