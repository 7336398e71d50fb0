namespace Systems.Contracts;

/// <summary>A reported problem.</summary>
public interface IError
{
    /// <summary>Each area has its own fixed codes.</summary>
    long Code { get; }

    string Name { get; }

    string Message { get; }

    string StackTrace { get; }

    object? Data { get; }
}
