namespace Client.Models;

/// <summary>What the player has gained since the last baseline.</summary>
public interface IDropModel
{
    int Exp { get; }

    /// <summary>Every gain in the order of recording. This is the live list: copy it to keep it.</summary>
    IReadOnlyList<DropEntry> AllDrop { get; }

    /// <summary>One entry for each kind and id, ordered by id.</summary>
    IEnumerable<DropEntry> SumDrop { get; }
}
