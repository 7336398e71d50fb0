using Simulation.Battles;

namespace Simulation.Fighters;

/// <summary>A way to play battles.</summary>
public interface IFighter
{
    /// <summary>Chooses one of the moves that the acting unit of the game's battle may make.</summary>
    Move Choose(ContentGame game, List<Move> moves);
}
