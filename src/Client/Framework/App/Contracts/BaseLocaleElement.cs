using Engine.Objects;

namespace Systems.ViewElements;

/// <summary>A localised text on a view.</summary>
public abstract class BaseLocaleElement : Component, Contracts.IInjecteble
{
    /// <summary>The displayed text.</summary>
    public abstract string text { get; }

    /// <summary>Shows the text with this label.</summary>
    public abstract void SetLabel(string label);

    /// <summary>Fills the placeholders of the text.</summary>
    public abstract void SetArgs(params object?[] args);
}
