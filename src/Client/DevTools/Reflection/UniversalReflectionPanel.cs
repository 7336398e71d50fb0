using System.Reflection;
using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;

namespace Client.DevTools;

/// <summary>Lists the public methods without a result of any objects, one line each, with inputs for their arguments.</summary>
public sealed class UniversalReflectionPanel : Component
{
    private readonly Template _sample = null!;
    private readonly SceneObject _container = null!;

    /// <summary>One method per name: of several, the one that is declared first on the first object.</summary>
    public static IEnumerable<(MethodInfo Method, object Target)> FindCommands(IEnumerable<object> objects) => objects
        .SelectMany(target => target.GetType().GetMethods(BindingFlags.Public | BindingFlags.Instance)
            .Where(method => method.ReturnType == typeof(void) && !method.IsSpecialName && method.Name != nameof(IDisposable.Dispose))
            .OrderBy(method => method.Name, StringComparer.Ordinal)
            .ThenBy(method => method.MetadataToken)
            .Select(method => (Method: method, Target: target)))
        .DistinctBy(command => command.Method.Name);

    public void Init(IEnumerable<object> objects)
    {
        _container.DestroyChildren();
        foreach (var (method, target) in FindCommands(objects))
        {
            var line = _sample.Create<UniversalReflectionLine>(_container);
            line.Object.Name = method.Name;
            line.Init(method, target);
        }
    }

    public void OnSearchInputChanged(string value)
    {
        foreach (var line in _container.Children)
        {
            line.SetActive(true);
            line.SetActive(line.GetAllInChildren<TextLabel>().Exists(label => label.Text.Contains(value, StringComparison.OrdinalIgnoreCase)));
        }
    }
}
