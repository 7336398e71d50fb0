namespace Systems.Contracts;

public interface IPauseProvider
{
    /// <summary>Raised with true when the player leaves the game for a while, and with false on return.</summary>
    event Action<bool>? OnPause;
}
