/*
 * Runs content steps in rounds: a round takes the steps whose predecessors are done, and runs
 * those whose source fingerprint differs from the last build's record or whose output is missing.
 * Steps of one round run in parallel and read the results of earlier rounds, which grow only after
 * the round has ended. After the last round, files in the target folder that no step claims are
 * deleted and the new record is written.
 */
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Microsoft.Extensions.FileSystemGlobbing;

namespace ContentBuilder;

/// <summary>Runs the steps whose sources have changed, and removes what no step writes any more.</summary>
public sealed class Builder(string projectFolder, string target)
{
    /// <summary>
    /// The suffix joins the path without a separator: for the target out/content the record is
    /// out/content.built.json, beside the folder, where RemoveOthers does not look.
    /// </summary>
    private readonly string _recordPath = target + ".built.json";

    /// <summary>False when a step found a fault; it then runs again next time.</summary>
    public bool Run(IReadOnlyCollection<IContentStep> steps)
    {
        var built = ReadRecord();
        var open = steps.OrderBy(step => step.Name, StringComparer.Ordinal).ToList();
        var done = new Dictionary<string, Built>();
        var hasFaults = false;
        while (open.Count > 0)
        {
            var ready = open.Where(step => step.After.All(done.ContainsKey)).ToList();
            if (ready.Count == 0)
            {
                throw new InvalidOperationException($"These steps depend on an unknown step or on each other: {string.Join(", ", open.Select(step => step.Name))}");
            }

            var results = ready.AsParallel().AsOrdered().WithDegreeOfParallelism(Math.Max(ready.Count, 1))
                .Select(step => (step.Name, Result: Run(step, built.GetValueOrDefault(step.Name), done))).ToList();
            foreach (var (name, result) in results)
            {
                hasFaults |= result == null;
                // A real fingerprint has 64 hex digits and never equals the empty one, so a faulty
                // step runs again next time. Its last files stay listed, or RemoveOthers would
                // delete them.
                done[name] = result ?? new Built("", built.GetValueOrDefault(name)?.Files ?? []);
            }

            open.RemoveAll(ready.Contains);
        }

        MadeFiles.ForgetOld();
        RemoveOthers(done.Values.SelectMany(step => step.Files).ToHashSet());
        // Comes last: if a step throws, the old record stays in place.
        File.WriteAllText(_recordPath, JsonSerializer.Serialize(done));
        return !hasFaults;
    }

    private Built? Run(IContentStep step, Built? last, Dictionary<string, Built> done)
    {
        var files = Find(step.Inputs, Path.Combine(projectFolder, "content"));
        // The step's class must be in a file of the same name, or edits to it do not change the
        // fingerprint.
        string[] code = [.. step.Code, $"tools/ContentBuilder/Steps/{step.GetType().Name}.cs", "tools/ContentBuilder/ContentContext.cs", "Directory.Packages.props"];
        var codeMark = Fingerprint(Find(code, projectFolder), []);
        // The fingerprints of earlier steps include those of their own predecessors, so a change
        // reaches every step that depends on it, even indirectly.
        var sources = Fingerprint(files, step.After.Select(name => done[name].Sources).Append(codeMark));
        if (last?.Sources == sources && last.Files.All(file => File.Exists(Path.Combine(target, file))))
        {
            return last;
        }

        var clock = Stopwatch.StartNew();
        var context = new ContentContext(files, codeMark, target);
        step.Run(context);
        Console.WriteLine($"Content: {step.Name}, {context.Written.Count} files in {clock.Elapsed.TotalSeconds:0.0} s");
        return context.HasFaults ? null : new Built(sources, context.Written);
    }

    private static List<ContentFile> Find(IReadOnlyList<string> patterns, string folder)
    {
        var matcher = new Matcher(StringComparison.Ordinal);
        matcher.AddIncludePatterns(patterns);
        // A fixed order and relative names with slashes keep the fingerprint independent of how
        // the disk lists files and where the project lies.
        return [.. matcher.GetResultsInFullPath(folder).Order(StringComparer.Ordinal)
            .Select(path => new ContentFile(Path.GetRelativePath(folder, path).Replace('\\', '/'), path))];
    }

    private static string Fingerprint(IEnumerable<ContentFile> files, IEnumerable<string> earlier)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var file in files)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(file.Name));
            hash.AppendData(SHA256.HashData(File.ReadAllBytes(file.Path)));
        }

        foreach (var sources in earlier)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(sources));
        }

        return Convert.ToHexString(hash.GetHashAndReset());
    }

    private void RemoveOthers(HashSet<string> written)
    {
        foreach (var path in Directory.EnumerateFiles(target, "*", SearchOption.AllDirectories))
        {
            if (!written.Contains(Path.GetRelativePath(target, path).Replace('\\', '/')))
            {
                File.Delete(path);
            }
        }
    }

    private Dictionary<string, Built> ReadRecord()
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, Built>>(File.ReadAllBytes(_recordPath)) ?? [];
        }
        catch (Exception fault) when (fault is IOException or JsonException)
        {
            // Without a readable record no step has a last result, so all of them run.
            return [];
        }
    }

    private sealed record Built(string Sources, IReadOnlyCollection<string> Files);
}
