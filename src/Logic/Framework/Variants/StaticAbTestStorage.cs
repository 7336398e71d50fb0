namespace TurnBasedLogic.Core;

/// <summary>The design data together with their variants for A/B tests. The game itself uses only the single form.</summary>
public sealed class StaticAbTestStorage<T> : IStaticVariantsStorage, IAbTestSetter
    where T : IStaticInternalData
{
    private readonly Dictionary<string, Dictionary<string, object>> _objects = [];
    private string[] _activeTests = [];

    public string CurrentTestId { get; private set; } = StaticVariants.DefaultTest;

    public void SetStatic(T d) => Record(StaticVariants.DefaultTest, d);

    public void SetAbTests(IReadOnlyDictionary<string, T> tests)
    {
        foreach (var (testId, root) in tests)
        {
            Record(testId, root);
        }
    }

    public void SetAbTest(IEnumerable<string>? tests) => _activeTests = tests?.ToArray() ?? _activeTests;

    public void Map(string pathId, object objMap)
    {
        _objects.TryAdd(pathId, []);
        _objects[pathId][CurrentTestId] = objMap;
    }

    public IReadOnlyDictionary<string, object> GetMapObject(string id) => _objects[id];

    public string GetTestId(string pathId) =>
        (_objects.TryGetValue(pathId, out var recorded) ? Array.Find(_activeTests, recorded.ContainsKey) : null) ?? StaticVariants.DefaultTest;

    public bool HasNext(string p0) => _objects.ContainsKey(p0);

    /// <summary>Returns the default data's record at a path, or null if it is of another type.</summary>
    public TRecord? GetDefault<TRecord>(string dataId)
        where TRecord : class => GetMapObject(dataId).GetValueOrDefault(StaticVariants.DefaultTest) as TRecord;

    private void Record(string testId, T root)
    {
        CurrentTestId = testId;
        root.Map(StaticVariants.RootPath, this);
    }
}
