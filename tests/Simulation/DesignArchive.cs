/*
 * Extracts one language's JSON from a password-protected zip under the program's content folder
 * and returns its bytes unparsed. The password is read from settings.json in the same folder, and
 * a missing key there throws.
 */
using Base;
using ICSharpCode.SharpZipLib.Zip;

namespace Simulation;

/// <summary>Loads the design data in the form that the game receives.</summary>
public static class DesignArchive
{
    public static byte[] Read(string language)
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "content");
        var password = (string)Json.Read<Dictionary<string, object>>(File.ReadAllBytes(Path.Combine(folder, "settings.json")))!["archive_password"];
        using var archive = new ZipFile(Path.Combine(folder, "Content", $"content_{language}.zip")) { Password = password };
        using var text = new MemoryStream();
        archive.GetInputStream(archive.GetEntry($"tmp/content_{language}.json")).CopyTo(text);
        return text.ToArray();
    }
}
