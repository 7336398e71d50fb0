using Client.Framework.Windows.States;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>A row of slots with a star in each. A star's parent object is its slot.</summary>
public sealed class StarsComponent : Component
{
    private readonly StateTransitionContainer[] _stars = [];

    public enum State
    {
        Yellow = 0,
        Brown = 1,
        Red = 2,
        Green = 3,

        /// <summary>Only the star that comes next is yellow; the earned ones are brown.</summary>
        SingleYellow = 4,
    }

    public void SetData(int max, int current, State state)
    {
        foreach (var (index, star) in _stars.Index())
        {
            star.Object.Parent!.SetActive(index < max);
            star.SetState(StateOf(index, max, current, state));
            // After the state, because leaving a state may hide the star.
            star.Object.SetActive(index < current || (state == State.SingleYellow && index == current));
        }
    }

    /// <summary>Shows empty slots only.</summary>
    public void SetData(int max)
    {
        foreach (var (index, star) in _stars.Index())
        {
            star.Object.Parent!.SetActive(index < max);
            star.Object.SetActive(false);
        }
    }

    private static string StateOf(int index, int max, int current, State state) => state switch
    {
        _ when max == current => "Max",
        State.SingleYellow when index <= current => index == current ? nameof(State.Yellow) : nameof(State.Brown),
        _ => index < current ? state.ToString() : "Disable",
    };
}
