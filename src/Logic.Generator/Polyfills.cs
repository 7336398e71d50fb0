namespace System.Runtime.CompilerServices;

/// <summary>The compiler requires this type for records, and the target framework lacks it.</summary>
internal static class IsExternalInit;
