namespace System.Runtime.CompilerServices;

/// <summary>The compiler asks for it in records; this old framework has none.</summary>
internal static class IsExternalInit;
