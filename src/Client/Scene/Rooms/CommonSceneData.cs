using Engine.Objects;
using Engine.Templates;

namespace Client.Scenes;

/// <summary>What all rooms of a stage scene share; filled by the scene's template.</summary>
public sealed class CommonSceneData : Component
{
    private readonly Transform _unitsContainer = null!;
    private readonly float _unitsRelativePosition = 0.25f;
    private readonly List<GameObjectIdentifier> _gameObjectIdentifiers = [];
    private readonly Template? _map = null;

    public Transform UnitsContainer => _unitsContainer;

    /// <summary>The team's distance from the screen edge behind it, as a fraction of the view's width.</summary>
    public float UnitsRelativePosition => _unitsRelativePosition;

    /// <summary>The stage's map, or null when it has none.</summary>
    public Template? Map => _map;

    /// <summary>Mob formations and action scenes by id.</summary>
    public IReadOnlyDictionary<string, SceneObject> Identifiers => field ??= _gameObjectIdentifiers.ToDictionary(entry => entry.Id, entry => entry.Obj);

    public sealed class GameObjectIdentifier
    {
        public string Id { get; init; } = "";

        public SceneObject Obj { get; init; } = null!;
    }
}
