/*
 * Measures how long a fresh process takes to turn a large encrypted archive into typed design
 * data, compared with only inflating and scanning it. Run writes the archive and starts this
 * program again for each try; the child recognizes its arguments and does the task in Work. The
 * parent's clock stops at the child's first line of output, so Work must print only when it is
 * done.
 */
using System.Diagnostics;
using System.Text.Encodings.Web;
using System.Text.Json;
using Base;
using ICSharpCode.SharpZipLib.Zip;
using RiziVuder.Logic.Static;
using Simulation;

namespace Bench.Groups;

/// <summary>Loads design data scaled up to the largest size that the game's own may reach.</summary>
internal sealed class DataGroup : IGroup
{
    private const int ArchiveBytes = 10_000_000;
    private const int Tries = 5;
    /// <summary>
    /// Writing and reading the archive must use the same password.
    /// </summary>
    private const string Password = "as long as any other password is";
    private const string Entry = "content.json";

    private readonly Random _random = new(1);

    public string Name => "data";

    public string Measures => "how long the design data take to load";

    public void Run(Figures figures)
    {
        // The figures are those of a fresh process, so this program starts itself.
        if (Environment.GetCommandLineArgs() is [_, "data", var task, var path])
        {
            Work(task, path);
            return;
        }

        var archive = Path.GetTempFileName();
        try
        {
            WriteArchive(archive);
            // The fastest try counts, since other work on the machine can only slow one down. Both
            // tasks take turns, so a slow spell hits both. The goal follows from the scan: if that
            // takes 0.4 s, loading may take 1.2 s.
            var (scan, load) = (double.MaxValue, double.MaxValue);
            for (var count = 0; count < Tries; count++)
            {
                scan = Math.Min(scan, Measure("scan", archive));
                load = Math.Min(load, Measure("load", archive));
            }

            figures.AtMost($"design data from a 10 MB archive as typed objects (only inflated and scanned: {scan:0.###} s)", load, "s", 3 * scan);
        }
        finally
        {
            File.Delete(archive);
        }
    }

    private static double Measure(string task, string archive)
    {
        var clock = Stopwatch.StartNew();
        using var process = Process.Start(new ProcessStartInfo("dotnet", [Environment.GetCommandLineArgs()[0], "data", task, archive]) { RedirectStandardOutput = true })!;
        // Includes the start of the process, but not its end. If the child dies without a line,
        // this returns null and the exit code below tells of it.
        process.StandardOutput.ReadLine();
        var seconds = clock.Elapsed.TotalSeconds;
        process.WaitForExit();
        if (process.ExitCode != 0)
        {
            throw new InvalidOperationException($"'{task}' ended with {process.ExitCode}");
        }

        return seconds;
    }

    private static void Work(string task, string archive)
    {
        using var zip = new ZipFile(archive) { Password = Password };
        var entry = zip.GetEntry(Entry);
        var text = new byte[entry.Size];
        // Throws if the entry yields fewer bytes than its stated size.
        zip.GetInputStream(entry).ReadExactly(text);
        if (task == "load")
        {
            Console.WriteLine(StaticDataReader.ReadAndBuild(text).UnitsStatic.Units.Count);
        }
        else
        {
            var reader = new JsonReader(text);
            reader.Skip();
            reader.End();
            Console.WriteLine(text.Length);
        }
    }

    /// <summary>Repeats the game's own records with different numbers and words; identical copies would compress too well.</summary>
    private void WriteArchive(string path)
    {
        const int few = 50;
        using var own = JsonDocument.Parse(DesignArchive.Read("ru"));
        WriteArchive(path, own.RootElement, few);
        // The first archive only shows how large 50 copies get; this one replaces it. If they took
        // 2,000,000 bytes, 250 copies are needed for 10,000,000. The size is right only because
        // the first call has closed its file by now.
        WriteArchive(path, own.RootElement, (int)((long)few * ArchiveBytes / new FileInfo(path).Length));
    }

    private void WriteArchive(string path, JsonElement root, int copies)
    {
        using var zip = new ZipOutputStream(File.Create(path)) { Password = Password };
        zip.PutNextEntry(new(Entry) { AESKeySize = 256 });
        // Has to be disposed before the entry is closed, since that flushes the last of the text.
        // The encoder keeps letters beyond ASCII as they are; escapes would make the text longer
        // than usual.
        using (var writer = new Utf8JsonWriter(zip, new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }))
        {
            writer.WriteStartObject();
            foreach (var (name, collection) in root.EnumerateObject().Select(member => (member.Name, member.Value)))
            {
                writer.WritePropertyName(name);
                // These two are copied once and unchanged; the other collections consist of
                // records under ids.
                if (name is "settings" or "player_settings")
                {
                    collection.WriteTo(writer);
                    continue;
                }

                writer.WriteStartObject();
                var id = 0;
                foreach (var record in Enumerable.Repeat(collection, copies).SelectMany(copy => copy.EnumerateObject()))
                {
                    // Copies would repeat the ids, so the records are numbered anew: 3 records
                    // copied 50 times get 1 to 150.
                    writer.WritePropertyName($"{++id}");
                    WriteVaried(writer, record.Value);
                }

                writer.WriteEndObject();
            }

            writer.WriteEndObject();
        }

        zip.CloseEntry();
    }

    /// <summary>
    /// Keeps the structure and varies the values: 5 becomes a number from 5 to 1004, and a string
    /// keeps its length but has its letters shuffled. Fractions, booleans, nulls and whole arrays
    /// are copied as they are.
    /// </summary>
    private void WriteVaried(Utf8JsonWriter writer, JsonElement value)
    {
        switch (value.ValueKind)
        {
            case JsonValueKind.Object:
                writer.WriteStartObject();
                foreach (var member in value.EnumerateObject())
                {
                    writer.WritePropertyName(member.Name);
                    // This number selects the type of an object, so a random one would no longer
                    // fit the members beside it.
                    if (member.Name == "template_id")
                    {
                        member.Value.WriteTo(writer);
                    }
                    else
                    {
                        WriteVaried(writer, member.Value);
                    }
                }

                writer.WriteEndObject();
                break;
            case JsonValueKind.Number when value.TryGetInt32(out var number):
                writer.WriteNumberValue(_random.Next(number, number + 1000));
                break;
            case JsonValueKind.String:
                var letters = value.GetString()!.ToCharArray();
                _random.Shuffle(letters);
                writer.WriteStringValue(letters);
                break;
            default:
                value.WriteTo(writer);
                break;
        }
    }
}
