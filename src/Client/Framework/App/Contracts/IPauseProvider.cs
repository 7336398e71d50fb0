namespace Systems.Contracts;

public interface IPauseProvider
{
    /// <summary>True when the player leaves the game for a while, false when he is back.</summary>
    event Action<bool>? OnPause;
}
