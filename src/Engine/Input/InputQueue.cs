using System.Diagnostics.CodeAnalysis;

namespace Engine.Input;

/// <summary>Input events since the last frame, oldest first. Filled by the window, or directly by a test.</summary>
public sealed class InputQueue
{
    private readonly Queue<InputEvent> _events = new();

    public void Add(InputEvent next) => _events.Enqueue(next);

    public bool TryTake([MaybeNullWhen(false)] out InputEvent next) => _events.TryDequeue(out next);
}
