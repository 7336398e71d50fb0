using Engine.Objects;

namespace Client.Personages;

/// <summary>Forwards the events embedded in a clip to registered handlers.</summary>
public sealed class AnimationEventHelper : Component
{
    private readonly List<Action<string>> _handlers = [];

    public void RegisterEventHandler(Action<string> handler)
    {
        if (!_handlers.Contains(handler))
        {
            _handlers.Add(handler);
        }
    }

    public void UnregisterEventHandler(Action<string> handler) => _handlers.Remove(handler);

    public void AnimationEventHandler(string param)
    {
        // By index, so that a handler added during the call is reached too.
        for (var index = 0; index < _handlers.Count; index++)
        {
            _handlers[index](param);
        }
    }
}
