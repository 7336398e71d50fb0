using Engine.Input;
using Engine.Templates;

namespace Engine.Canvas;

/// <summary>Is clicked, by pointer or key.</summary>
public sealed class Button : Selectable, IPointerClick, IKeyHandler
{
    public TemplateEvent Click { get; } = new();

    void IPointerClick.OnPointerClick(PointerData pointer)
    {
        if (pointer.Button == PointerButton.Primary)
        {
            Press();
        }
    }

    bool IKeyHandler.OnKey(InputEvent next)
    {
        if (next is not KeyPressed { Key: Key.Enter or Key.Space, IsRepeated: false })
        {
            return false;
        }

        Press();
        return true;
    }

    private void Press()
    {
        if (IsUsable)
        {
            Click.Invoke();
        }
    }
}
