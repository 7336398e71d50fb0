using Engine.Canvas;
using Engine.Graphics;

public static class CameraExt
{
    /// <summary>What the camera sees of the world.</summary>
    public static Box OrthographicBounds(this Camera camera) => camera.View;
}
