using System.Security.Cryptography;
using System.Text;
using Engine.Loop;
using Engine.Storage;

namespace Client.Startup;

/// <summary>
/// The player's server account. The secret is stored encrypted in the preferences, and its key in a file that only this user can read;
/// neither may ever be logged.
/// </summary>
public sealed class Account(PreferenceStore preferences)
{
    private const string Mark = "aes:";

    private readonly string _keyPath = Path.Combine(preferences.Folder, "player.key");

    /// <summary>Empty before the registration.</summary>
    public string Id => preferences.GetText("id");

    /// <summary>Empty before the registration, and when it can no longer be read.</summary>
    public string Secret
    {
        get
        {
            var stored = preferences.GetText("secret");
            // Earlier versions stored it unencrypted.
            return stored.StartsWith(Mark, StringComparison.Ordinal) ? Decrypt(stored[Mark.Length..]) : stored;
        }
    }

    public bool IsRegistered => Secret != "";

    public void Store(string id, string secret)
    {
        try
        {
            var kept = Mark + Encrypt(secret);
            // Write the secret last: its presence is what marks that an account exists.
            preferences.SetText("id", id);
            preferences.SetText("secret", kept);
            preferences.Flush();
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"The account cannot be saved; the next start registers a new one: {fault.Message}");
        }
    }

    private string Encrypt(string secret)
    {
        var key = RandomNumberGenerator.GetBytes(32);
        WriteKey(key);
        var text = Encoding.UTF8.GetBytes(secret);
        // Each key encrypts one secret, so the nonce need not change.
        var (sealedText, tag) = (new byte[text.Length], new byte[16]);
        using var cipher = new AesGcm(key, tag.Length);
        cipher.Encrypt(new byte[12], text, sealedText, tag);
        return Convert.ToBase64String([.. tag, .. sealedText]);
    }

    private string Decrypt(string stored)
    {
        try
        {
            var bytes = Convert.FromBase64String(stored);
            var text = new byte[bytes.Length - 16];
            using var cipher = new AesGcm(File.ReadAllBytes(_keyPath), 16);
            cipher.Decrypt(new byte[12], bytes.AsSpan(16), bytes.AsSpan(0, 16), text);
            return Encoding.UTF8.GetString(text);
        }
        catch (Exception fault) when (fault is CryptographicException or IOException or UnauthorizedAccessException or FormatException or ArgumentException)
        {
            EngineLog.Error($"The account cannot be read: {fault.Message}");
            return "";
        }
    }

    private void WriteKey(byte[] key)
    {
        File.Delete(_keyPath);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
        {
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        }

        using var file = new FileStream(_keyPath, options);
        file.Write(key);
        file.Flush(flushToDisk: true);
    }
}
