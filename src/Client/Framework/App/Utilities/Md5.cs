using System.Security.Cryptography;
using System.Text;

namespace Systems.Utility;

/// <summary>Digests as 32 lowercase hexadecimal digits.</summary>
public static class Md5
{
    /// <summary>Hashes the text as UTF-8.</summary>
    public static string GetHash(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    public static string GetFileHash(string path)
    {
        using var file = File.OpenRead(path);
        return Convert.ToHexStringLower(MD5.HashData(file));
    }
}
