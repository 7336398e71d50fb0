using Engine.Objects;
using Systems.Contracts;

namespace Client.Framework.Widgets;

/// <summary>The base for a layer that shows data or a text over a window.</summary>
public abstract class LayerHandler : Component, IInjecteble
{
    public abstract void SetData<TData>(TData data);

    public abstract void SetReactiveText(IObservable<string?> text);

    public abstract void SetText(string? textValue);

    public abstract void Close();
}
