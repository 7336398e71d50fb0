namespace ContentBuilder.Design;

/// <summary>Collects faults, so an author sees all of them together.</summary>
/// <param name="report">Receives the file's path, the line and the text.</param>
public sealed class DesignFaults(Action<string, long, string> report)
{
    private readonly HashSet<(DesignFile, int)> _places = [];

    // Many records may inherit the same fault from a shared shape.
    private readonly HashSet<(DesignFile, int, string)> _told = [];

    public int Count { get; private set; }

    /// <param name="field">The field path, such as <c>offers[7101].good_id</c>.</param>
    /// <param name="about">The field whose comment tells the author what belongs there.</param>
    public void Add(DesignNode node, string field, string problem, DesignFieldSchema? about = null)
    {
        _places.Add((node.File, node.Position));
        Write(node, field, problem, about);
    }

    /// <summary>Skips rule violations that only follow from a fault already reported for the value.</summary>
    public void AddRule(DesignNode node, string field, string problem, DesignFieldSchema? about)
    {
        if (!_places.Contains((node.File, node.Position)))
        {
            Write(node, field, problem, about);
        }
    }

    public void Add(DesignFile file, int line, string field, string problem) => Add(file.Path, line, field, problem);

    /// <summary>A fault of the design data as a whole.</summary>
    public void Add(string field, string problem) => Add("content/design", 1, field, problem);

    private void Write(DesignNode node, string field, string problem, DesignFieldSchema? about)
    {
        if (_told.Add((node.File, node.Position, problem)))
        {
            Add(node.File, node.File.LineAt(node.Position), field, about?.Comment is { } comment ? $"{problem} ({comment})" : problem);
        }
    }

    private void Add(string path, int line, string field, string problem)
    {
        Count++;
        report(path, line, field.Length == 0 ? problem : $"{field}: {problem}");
    }
}
