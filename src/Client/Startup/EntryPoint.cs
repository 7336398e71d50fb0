using Engine.Objects;

namespace Client.Startup;

/// <summary>Starts the game from the first scene. A reload opens that scene again, but the game is then already running.</summary>
public sealed class EntryPoint(GamePlatform platform, GameContent content) : Component
{
    protected override void OnStarted()
    {
        if (!ReloaderManager.Exist)
        {
            ReloaderManager.Create(Object.Loop, platform, content);
        }

        Object.Destroy();
    }
}
