using System.Security.Cryptography;

namespace Systems.Resource.Core;

/// <summary>Compares a bundle's file with the MD5 that its manifest gives.</summary>
internal static class BundleChecksum
{
    private const int Digits = 32;

    /// <summary>Throws if the file differs. Reads all of it, so this belongs on a worker thread.</summary>
    public static void CheckFile(string path, string? expected)
    {
        if (IsMd5(expected))
        {
            using var file = File.OpenRead(path);
            Check(path, expected, Convert.ToHexString(MD5.HashData(file)));
        }
    }

    /// <summary>Throws if the hashes differ. Anything but 32 hexadecimal digits is no MD5 and checks nothing.</summary>
    public static void Check(string source, string? expected, string? actual)
    {
        if (IsMd5(expected) && !expected!.Equals(actual, StringComparison.OrdinalIgnoreCase))
        {
            throw new InvalidDataException($"{source} has changed: its MD5 is {actual} instead of {expected}");
        }
    }

    private static bool IsMd5(string? text) => text?.Length == Digits && text.All(char.IsAsciiHexDigit);
}
