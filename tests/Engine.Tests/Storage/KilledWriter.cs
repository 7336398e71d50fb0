using System.Diagnostics;
using System.Runtime.CompilerServices;
using Engine.Storage;

namespace Engine.Tests.Storage;

/// <summary>A second instance of this test program that stores values and reports each one until it is killed.</summary>
internal static class KilledWriter
{
    private const string FolderVariable = "KILLED_WRITER_FOLDER";

    /// <summary>Kills the writer after some reports; returns the last number that it reported as stored.</summary>
    public static int WriteAndKill(string folder, int reports)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true, Environment = { [FolderVariable] = folder } };
        if (Path.GetFileNameWithoutExtension(start.FileName) == "dotnet")
        {
            start.ArgumentList.Add(typeof(KilledWriter).Assembly.Location);
        }

        using var writer = Process.Start(start)!;
        var last = 0;
        for (var count = 0; writer.StandardOutput.ReadLine() is { } line; count++)
        {
            last = int.Parse(line);
            if (count == reports)
            {
                writer.Kill();
            }
        }

        writer.WaitForExit();
        return last;
    }

    public static string State(int number) => $"{number} {new string((char)('а' + (number % 32)), number * 7919 % 50_000)}";

    [ModuleInitializer]
    internal static void WriteIfAsked()
    {
        if (Environment.GetEnvironmentVariable(FolderVariable) is not { } folder)
        {
            return;
        }

        using var store = PreferenceStore.TryOpen(folder)!;
        for (var number = store.GetNumber("number") + 1; ; number++)
        {
            store.SetText("state", State(number));
            store.SetNumber("number", number);
            Console.WriteLine(number);
        }
    }
}
