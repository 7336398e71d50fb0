/*
 * Holds a single getter: registering replaces the previous one, and ExplorerFacade sends a null
 * position while none is set.
 */
namespace Client.Explorer;

/// <inheritdoc cref="IPositionProvider"/>
public sealed class PositionProvider : IPositionProvider
{
    public IPositionGetter? Getter { get; set; }

    public void RegisterListener(IPositionGetter getter) => Getter = getter;

    public void UnregisteListener(IPositionGetter getter) => Getter = null;
}
