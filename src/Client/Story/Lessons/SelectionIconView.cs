using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Engine.Assets;
using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Data;

namespace Client.Story;

/// <summary>The speaker of a lesson and the phrase.</summary>
public sealed class SelectionIconView : Component
{
    private readonly Image _iconElement = null!;
    private readonly LogicTextComponent _top = null!;
    private readonly StateTransitionContainer _state = null!;

    public void SetData(Picture? icon, string? text, TutorialType state)
    {
        _state.SetState(state);
        _iconElement.Picture = icon;
        _top.SetArgs(text);
    }
}
