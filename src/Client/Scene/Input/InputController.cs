namespace Client.Scenes;

public sealed class InputController
{
    /// <summary>The values are used as factors of x.</summary>
    public enum DirectionType
    {
        None = 0,
        Left = -1,
        Right = 1,
    }
}
