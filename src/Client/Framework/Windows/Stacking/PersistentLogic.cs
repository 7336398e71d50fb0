/*
 * Tracks full-screen windows as one current window plus a stack of those it covers. Showing a
 * window pushes the previous one, and hiding pops the top back into Current. With root R, then A,
 * then B shown, the stack holds A over R, and hiding B returns A.
 */
using Client.Framework.App;

namespace Client.Framework.Windows;

/// <summary>Full-screen windows: one is current, and those it covers wait on a stack.</summary>
public sealed class PersistentLogic(Type root) : IProgressWindowLogic
{
    private readonly Stack<IGuiServiceData> _stack = new();

    public IGuiServiceData? Current { get; private set; }

    /// <summary>The covered windows, from top to bottom.</summary>
    public IReadOnlyCollection<IGuiServiceData> Stack => _stack;

    public bool IsRoot(Type id) => id == root;

    public void Clear() => _stack.Clear();

    public IReadOnlyList<IGuiServiceData> UpdateShowData(IGuiServiceData window)
    {
        var previous = Current;
        Current = window;
        // The root ends the history, so nothing stays underneath it to go back to.
        if (IsRoot(window.Id))
        {
            _stack.Clear();
        }
        else if (previous != null && previous.Id != window.Id)
        {
            _stack.Push(previous);
        }

        // A replaced instance with the same id is returned here although it was not stacked.
        // Showing the same instance again displaces nothing.
        return previous == null || previous == window ? [] : [previous];
    }

    public IReadOnlyList<IGuiServiceData> UpdateHideData(IGuiServiceData window)
    {
        if (Current?.Id != window.Id)
        {
            ErrorUtility.Error("Попытка закрыть не текущее окно", LogSystemType.Default);
        }

        if (!_stack.TryPop(out var covered))
        {
            ErrorUtility.Error("Нет HUD окон", LogSystemType.Default);
            return [];
        }

        Current = covered;
        return [covered];
    }
}
