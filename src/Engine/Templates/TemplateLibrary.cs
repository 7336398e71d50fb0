using System.Reflection;
using System.Text;
using System.Xml;
using Engine.Animation;
using Engine.Assets;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using Engine.Text;
using Engine.Video;
using SkiaSharp;

namespace Engine.Templates;

/// <summary>Makes objects from the files that describe them. Errors are reported with their line, and the rest is still built.</summary>
public sealed class TemplateLibrary
{
    private const string Effects = "effects/";

    private readonly string _folder;
    private readonly Dictionary<string, TemplateFile?> _files = [];
    private readonly Dictionary<string, Type[]> _kinds = [];
    private readonly ComponentTypes _types = new();
    private readonly Dictionary<(Type, string), (Type Component, string Member)> _shortForms = [];
    private readonly Dictionary<string, byte[]> _added = [];
    private readonly List<(Type Component, Type Required)> _onDemand = [];
    private readonly HashSet<string> _reported = [];
    private int _bundleVersion;
    private int _replaced;

    /// <param name="folder">Holds the files; their paths in it are their paths in the game.</param>
    public TemplateLibrary(string folder, IAssets assets, ITexts texts)
    {
        _folder = folder;
        (Assets, Texts) = (assets, texts);
        Values = new TemplateValues(assets);
        AddTypes(typeof(TemplateLibrary).Assembly);
        AddKind("scene");
        AddKind("object");
        AddKind("sprite", typeof(SpriteRenderer));
        AddKind("camera", typeof(Camera));
        AddKind("canvas", typeof(UiCanvas));
        AddKind("area");
        AddKind("image", typeof(Image));
        AddKind("label", typeof(TextLabel));
        AddKind("row", typeof(Row));
        AddKind("column", typeof(Column));
        AddKind("stack", typeof(Stack));
        AddKind("grid", typeof(Grid));
        AddKind("scroll", typeof(ScrollView), typeof(Mask));
        AddKind("button", typeof(Image), typeof(Button), typeof(Row));
        AddKind("puppet", typeof(PuppetRenderer), typeof(Animator));
        AddKind("figure", typeof(PuppetImage), typeof(Animator));
        AddKind("effect", typeof(ParticleSystem));
        AddKind("sound", typeof(AudioSource));
        AddKind("video", typeof(VideoPlayer), typeof(RawImage));
        ReadColors();
    }

    /// <summary>Raised once for each fault. The fault is logged whether or not there are subscribers.</summary>
    public event Action<TemplateFault>? Faulted;

    /// <summary>The paths of all templates.</summary>
    public IEnumerable<string> Paths => !Directory.Exists(_folder) ? [] : Directory
        .EnumerateFiles(_folder, "*.xml", SearchOption.AllDirectories)
        .Select(file => Path.GetRelativePath(_folder, file)[..^4].Replace('\\', '/'))
        .Order(StringComparer.Ordinal);

    /// <summary>Changes whenever files or pictures may have been replaced.</summary>
    internal int Version => Assets.Bundles.Version + _replaced;

    internal IAssets Assets { get; }

    internal ITexts Texts { get; }

    internal TemplateValues Values { get; }

    /// <summary>Lets templates name the components of an assembly.</summary>
    public void AddTypes(Assembly assembly) => _types.Add(assembly);

    /// <summary>Defines an object kind by its components. For an existing kind, replaces its components.</summary>
    public void AddKind(string name, params Type[] components) => _kinds[name] = components;

    /// <summary>Lets a record's attribute stand for the member of a component in one of the record's lists.</summary>
    public void AddShortForm(Type record, string attribute, Type component, string member) => _shortForms[(record, attribute)] = (component, member);

    /// <summary>Adds a template that has no file, or replaces one that has.</summary>
    public void Add(string path, string xml)
    {
        _added[path] = Encoding.UTF8.GetBytes(xml);
        _files.Remove(path);
        _replaced++;
    }

    /// <summary>A reference to an object that lacks this component adds it, provided that the object has the required one.</summary>
    public void AddOnDemand<TComponent, TRequired>()
        where TComponent : Component, new() => _onDemand.Add((typeof(TComponent), typeof(TRequired)));

    public bool Has(string path) => ReadNamed(path) != null;

    /// <summary>Returns null and reports a fault when there is no such template.</summary>
    public Template? Find(string path)
    {
        if (ReadNamed(path) is { } file)
        {
            return TemplateOf(file);
        }

        EngineLog.Error($"There is no template '{path}'");
        return null;
    }

    public SceneObject? Create(string path, SceneObject? parent = null) => Find(path)?.Create(parent);

    /// <summary>
    /// Creates the objects inside the &lt;scene&gt; element of a file in <c>scenes/</c>. Returns false when there is no scene of this
    /// name.
    /// </summary>
    public bool FillScene(string name)
    {
        if (Read("scenes/" + name) is not { } file)
        {
            return false;
        }

        SceneObject.Build(() =>
        {
            new TemplateBuilder(this, new TemplateSteps(null, isRecording: false)).BuildAll(file.Root.Children, new TemplateScope(file, null, null));
            return file;
        });
        return true;
    }

    /// <summary>The same one for each user, so that its copies are built faster.</summary>
    internal Template TemplateOf(TemplateFile file) => file.Template ??= new Template(this, file.Root, new TemplateScope(file, null, null));

    /// <summary>The type of component that is added to an object which lacks the wanted one; null if it cannot have it.</summary>
    internal Type? FindMissing(SceneObject owner, Type wanted) =>
        _onDemand.Find(entry => wanted.IsAssignableFrom(entry.Component) && owner.Get(entry.Required) != null).Component;

    internal Type[]? Kind(string name) => _kinds.GetValueOrDefault(name);

    internal Type? ComponentType(string name) => _types.Find(name);

    internal (Type Component, string Member)? ShortForm(Type record, string attribute) =>
        _shortForms.TryGetValue((record, attribute), out var form) ? form : null;

    /// <summary>An element's own file: beside the file that names it, in a folder above, or in the kit.</summary>
    internal TemplateFile? FileOf(string name, string user)
    {
        for (var end = user.LastIndexOf('/'); end >= 0; end = end == 0 ? -1 : user.LastIndexOf('/', end - 1))
        {
            if (Read($"{user[..end]}/{name}") is { } file)
            {
                return file;
            }
        }

        return Read(name) ?? Read("kit/" + name) ?? Read(Effects + name);
    }

    internal void Report(TemplatePlace place, string text)
    {
        if (_reported.Add($"{place}: {text}"))
        {
            EngineLog.Error($"{place}: {text}");
            Faulted?.Invoke(new TemplateFault(place, text));
        }
    }

    // The colour names are stored next to the templates that use them.
    private void ReadColors()
    {
        var path = Path.Combine(_folder, "colours.json");
        if (File.Exists(path))
        {
            foreach (var (name, color) in ContentJson.ReadStrings(path))
            {
                ColorNames.Add(name, SKColor.Parse(color));
            }
        }
    }

    private TemplateFile? ReadNamed(string path) => Read(path) ?? Read(Effects + path);

    private TemplateFile? Read(string path)
    {
        if (_bundleVersion != Assets.Bundles.Version)
        {
            _bundleVersion = Assets.Bundles.Version;
            _files.Clear();
        }

        if (!_files.TryGetValue(path, out var file))
        {
            file = _files[path] = Load(path, Path.Combine(_folder, path + ".xml"));
        }

        return file;
    }

    private TemplateFile? Load(string path, string filePath)
    {
        // Faults name the file that the author edits, not its built copy.
        var sourcePath = $"content/templates/{path}.xml";
        try
        {
            if (_added.TryGetValue(path, out var added))
            {
                return TemplateFile.Read(path, added, sourcePath);
            }

            var part = Assets.Bundles.Find($"templates/{path}.xml") ?? (File.Exists(filePath) ? new FilePart(filePath, 0, (int)new FileInfo(filePath).Length) : null);
            return part is { } file ? TemplateFile.Read(path, file.ReadAll(), sourcePath) : MakeEffect(path, sourcePath);
        }
        catch (XmlException fault)
        {
            Report(new TemplatePlace(sourcePath, fault.LineNumber), fault.Message);
            return null;
        }
    }

    // A drawn effect needs no file: it is an <any-effect> with its name, or an <any-shot> when it flies.
    private TemplateFile? MakeEffect(string path, string filePath)
    {
        var name = path[(path.IndexOf('/') + 1)..];
        if (path != Effects + name || !Assets.Has<Puppet>(name) || Assets.Get<Puppet>(name).Shape.Effect is not { } effect)
        {
            return null;
        }

        var place = new TemplatePlace(filePath, 1);
        var called = new TemplateAttribute("name", name, place);
        var position = effect.Spot switch { "top" => "upper", "hit" => "center", _ => "bottom" };
        return new TemplateFile(path, effect.Spot == ""
            ? new TemplateElement("any-shot", place, [called], [])
            : new TemplateElement("any-effect", place, [called, new TemplateAttribute("position", position, place)], []));
    }
}

/// <summary>Something wrong in a template file.</summary>
public sealed record TemplateFault(TemplatePlace Place, string Text)
{
    public override string ToString() => $"{Place}: {Text}";
}

/// <summary>The texts of the player's language.</summary>
public interface ITexts
{
    string? Find(string label);
}
