using Engine.Storage;

namespace Client.Services;

/// <summary>
/// One-line messages about what the game could not save, read or finish. They wait here, across reloads, until the player has seen them.
/// </summary>
public sealed class Notices
{
    private readonly Queue<Notice> _waiting = new();

    /// <summary>Set during a talk, whose first line the slip would cover.</summary>
    public bool IsHeldBack { get; set; }

    /// <summary>What the player was last told about the saving.</summary>
    internal bool IsSaving { get; set; } = true;

    /// <summary>Says how old the copy is that replaces an unreadable save, or that a new game begins.</summary>
    public void Add(PreferenceLoss loss)
    {
        if (loss.CopyTimeUtc is { } time)
        {
            Add("notice_restored", DateTime.UtcNow - time);
        }
        else
        {
            Add("notice_lost");
        }
    }

    /// <param name="label">A text label.</param>
    /// <param name="age">Fills <c>{0}</c> of the text.</param>
    public void Add(string label, TimeSpan age = default) => _waiting.Enqueue(new Notice(label, age));

    internal bool TryPeek(out Notice notice) => _waiting.TryPeek(out notice);

    internal void Remove() => _waiting.Dequeue();

    internal readonly record struct Notice(string Label, TimeSpan Age);
}
