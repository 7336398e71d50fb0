using Systems.Contracts;

namespace Client.Framework.Widgets;

/// <summary>A list was given data that its template cannot show.</summary>
public sealed record GuiError(string Message, string StackTrace) : IError
{
    public long Code => 0;

    public string Name => "";

    public object? Data => null;
}
