namespace Client.Personages;

/// <summary>A parameter of a character's animator.</summary>
public sealed class MovrelDefinition
{
    public const int Float = 1;
    public const int Boolean = 4;
    public const int Trigger = 9;

    public string Name { get; set; } = "";

    public int DataType { get; set; } = Trigger;
}
