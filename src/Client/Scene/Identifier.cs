namespace Client.Scenes;

/// <summary>An id chosen by a template's author.</summary>
public readonly record struct Identifier(string? Text)
{
    public string Value => Text ?? "";

    /// <summary>Lets templates write an identifier as plain text.</summary>
    public static Identifier Parse(string text, IFormatProvider? format) => new(text);

    public override string ToString() => Value;
}
