using Engine.Graphics;

namespace Client.Framework.Windows;

/// <summary>Holds the camera that outlives all scenes. It is switched off while a stage has its own.</summary>
public static class CameraService
{
    public static Camera Camera { get; set; } = null!;
}
