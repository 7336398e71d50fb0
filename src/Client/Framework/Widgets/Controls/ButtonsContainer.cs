using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Forwards the clicks of a main button and of an array of buttons to callbacks that code sets.</summary>
public sealed class ButtonsContainer : Component
{
    private readonly Button? _click = null;
    private readonly Button[] _arrayButtons = [];
    private Action? _callback;
    private Action<int>? _callbackArray;

    public void Init(Action? callback) => _callback = callback;

    /// <param name="callback">Gets the index of the clicked button.</param>
    public void InitArray(Action<int>? callback) => _callbackArray = callback;

    public void SetInteractable(bool isInteractable)
    {
        _click?.Interactable = isInteractable;
        Array.ForEach(_arrayButtons, button => button.Interactable = isInteractable);
    }

    protected override void OnCreated()
    {
        _click?.Click.Add(() => _callback?.Invoke());
        foreach (var (index, button) in _arrayButtons.Index())
        {
            button.Click.Add(() => _callbackArray?.Invoke(index));
        }
    }
}
