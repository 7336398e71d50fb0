using Engine.Objects;

namespace Client.Startup;

/// <summary>Stands in the first scene and starts the game. A reload opens that scene again, but then the game runs already.</summary>
public sealed class EntryPoint(GamePlatform platform, GameContent content) : Component
{
    protected override void OnStarted()
    {
        if (!ReloaderManager.Exist)
        {
            ReloaderManager.Create(platform, content);
        }

        Object.Destroy();
    }
}
