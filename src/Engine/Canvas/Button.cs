/*
 * Turns a primary click, or a first press of Enter or Space, into one call of OnClicked. Both ways
 * go through Press, which does nothing while the control is unusable and tells the input before
 * the control acts.
 */
using Engine.Input;
using Engine.Templates;

namespace Engine.Canvas;

/// <summary>A control that does something when it is clicked, by pointer or key.</summary>
public abstract class ClickControl : Selectable, IPointerClick, IKeyHandler
{
    void IPointerClick.OnPointerClick(PointerData pointer)
    {
        if (pointer is { Button: PointerButton.Primary, CouldPressControl: true })
        {
            Press();
        }
    }

    bool IKeyHandler.OnKey(InputEvent next)
    {
        // Holding the key down doesn't click again; such repeats are reported as not handled.
        if (next is not KeyPressed { Key: Key.Enter or Key.Space, IsRepeated: false })
        {
            return false;
        }

        Press();
        return true;
    }

    protected abstract void OnClicked();

    private void Press()
    {
        if (IsUsable)
        {
            Object.Loop.Input.RaiseControlClicked(this);
            OnClicked();
        }
    }
}

public sealed class Button : ClickControl
{
    public TemplateEvent Click { get; } = new();

    protected override void OnClicked() => Click.Invoke();
}
