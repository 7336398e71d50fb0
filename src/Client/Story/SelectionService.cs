using Client.Framework.Windows;
using Systems.Contracts;

namespace Client.Story;

/// <summary>Highlights the control that a tutorial step points at.</summary>
public sealed class SelectionService(GuiFacade facade, IElementsManager elements) : IDisposable
{
    public static bool Active => false;

    public (GuiFacade, IElementsManager) Services => (facade, elements);

    public void SetRoomControls(IEnumerable<IControlId> controls)
    {
    }

    public void Dispose()
    {
    }
}
