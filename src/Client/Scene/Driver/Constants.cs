namespace Client.Scenes;

/// <summary>Ids in the scene's run-time storage.</summary>
public static class Constants
{
    /// <summary>The scene object whose canvases take presses before the scene does.</summary>
    public const int UIRoot = 1;
}
