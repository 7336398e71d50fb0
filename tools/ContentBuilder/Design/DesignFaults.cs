namespace ContentBuilder.Design;

/// <summary>Collects what is wrong, so that an author sees all of it at once.</summary>
/// <param name="report">Takes the file's path, the line and the text.</param>
public sealed class DesignFaults(Action<string, long, string> report)
{
    private readonly HashSet<(DesignFile, int)> _places = [];

    // Many records may have one fault from the shape that they share.
    private readonly HashSet<(DesignFile, int, string)> _told = [];

    public int Count { get; private set; }

    /// <param name="field">The way to the field, such as <c>offers[7101].good_id</c>.</param>
    public void Add(DesignNode node, string field, string problem)
    {
        _places.Add((node.File, node.Position));
        Write(node, field, problem);
    }

    /// <summary>Leaves out what only follows from a fault that the value itself has.</summary>
    public void AddRule(DesignNode node, string field, string problem)
    {
        if (!_places.Contains((node.File, node.Position)))
        {
            Write(node, field, problem);
        }
    }

    public void Add(DesignFile file, int line, string field, string problem) => Add(file.Path, line, field, problem);

    /// <summary>A fault of the design data as a whole.</summary>
    public void Add(string field, string problem) => Add("content/design", 1, field, problem);

    private void Write(DesignNode node, string field, string problem)
    {
        if (_told.Add((node.File, node.Position, problem)))
        {
            Add(node.File, node.File.LineAt(node.Position), field, problem);
        }
    }

    private void Add(string path, int line, string field, string problem)
    {
        Count++;
        report(path, line, field.Length == 0 ? problem : $"{field}: {problem}");
    }
}
