namespace Harness;

/// <summary>The game logged an error, or something that the test player waited for did not happen.</summary>
public sealed class PlayFailedException(string message) : Exception(message);
