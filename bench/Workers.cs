using System.Diagnostics;
using System.Text.Json;

namespace Bench;

/// <summary>
/// Runs simulations on all cores. Each has a process of its own, because the logic's log is global: two games can't run at once in one.
/// </summary>
internal static class Workers
{
    /// <summary>Starts this program once for each list of arguments and returns what each wrote with <see cref="Answer"/>, in order.</summary>
    public static List<T> Run<T>(IEnumerable<string[]> jobs) =>
        [.. jobs.AsParallel().AsOrdered().WithDegreeOfParallelism(Environment.ProcessorCount).WithMergeOptions(ParallelMergeOptions.NotBuffered).Select(Run<T>)];

    public static void Answer<T>(T result) => Console.WriteLine(JsonSerializer.Serialize(result));

    /// <summary>Starts this program, which may itself have been started with <c>dotnet</c> or without it.</summary>
    public static ProcessStartInfo Self(params string[] arguments) => new("dotnet", [Environment.GetCommandLineArgs()[0], .. arguments]);

    private static T Run<T>(string[] job)
    {
        var start = Self(job);
        start.RedirectStandardOutput = true;
        using var process = Process.Start(start)!;
        var answer = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0
            ? JsonSerializer.Deserialize<T>(answer)!
            : throw new InvalidOperationException($"'{string.Join(' ', job)}' ended with {process.ExitCode}");
    }
}
