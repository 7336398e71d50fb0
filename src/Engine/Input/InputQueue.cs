using System.Diagnostics.CodeAnalysis;

namespace Engine.Input;

/// <summary>What the player did since the last frame, oldest first. The window fills it; a test does so by hand.</summary>
public sealed class InputQueue
{
    private readonly Queue<InputEvent> _events = new();

    public void Add(InputEvent next) => _events.Enqueue(next);

    public bool TryTake([MaybeNullWhen(false)] out InputEvent next) => _events.TryDequeue(out next);
}
