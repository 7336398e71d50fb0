using Engine.Objects;
using Engine.Templates;

namespace Client.Scenes;

/// <summary>What all rooms of a stage scene share; filled by the scene's template.</summary>
public sealed class CommonSceneData : Component
{
    private readonly Transform _unitsContainer = null!;
    private readonly float _unitsRelativePosition = 0.25f;
    private readonly List<GameObjectIdentifier> _gameObjectIdentifiers = [];
    private readonly List<Formation> _formations = [];
    private readonly Template? _map = null;

    public Transform UnitsContainer => _unitsContainer;

    /// <summary>The team's distance from the screen edge behind it, as a fraction of the view's width.</summary>
    public float UnitsRelativePosition => _unitsRelativePosition;

    /// <summary>The stage's map, or null when it has none.</summary>
    public Template? Map => _map;

    /// <summary>Action scenes by id.</summary>
    public IReadOnlyDictionary<string, SceneObject> Identifiers => field ??= _gameObjectIdentifiers.ToDictionary(entry => entry.Id, entry => entry.Obj);

    /// <summary>Mob formations by id. Child 0 of a formation is its selection marker, the other children are its places.</summary>
    public IReadOnlyDictionary<string, Template> Formations => field ??= _formations.ToDictionary(entry => entry.Id, entry => entry.Template);

    public sealed class Formation
    {
        public string Id { get; init; } = "";

        public Template Template { get; init; } = null!;
    }

    public sealed class GameObjectIdentifier
    {
        public string Id { get; init; } = "";

        public SceneObject Obj { get; init; } = null!;
    }
}
