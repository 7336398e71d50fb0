using Bezier;
using Engine.Objects;
using static Bezier.BezierSplineEngine;

namespace Client.Scenes;

/// <summary>The layout of one room, on the room's root object; filled by the scene's template.</summary>
public sealed class RoomData : Component
{
    private readonly string _id = "";
    private readonly float _battleDeltaPosition = 0;
    private readonly List<PlacePoint> _placePoints = [];
    private readonly List<ParallaxData> _parallax = [];
    private readonly Board _cameraBoard = new();
    private readonly List<Transform> _trajectory = [];
    private readonly List<InteractiveData> _interactiveObjects = [];
    private readonly MusicData _musicData = new();
    private readonly BattleObjectsLayerData _battleObjectsLayerData = new();

    public enum ParallaxTypeEnum
    {
        Texture = 0,
        GameObject = 1,
    }

    /// <summary>The <c>OrvanId</c> of the room's design record.</summary>
    public string Id => _id;

    /// <summary>How far the battle lines stand above the team's place on the path.</summary>
    public float BattleDeltaPosition => _battleDeltaPosition;

    public IReadOnlyList<PlacePoint> PlacePoints => _placePoints;

    public IReadOnlyList<ParallaxData> Parallax => _parallax;

    /// <summary>The ends of the room; the camera shows nothing beyond them.</summary>
    public Board CameraBoard => _cameraBoard;

    public IReadOnlyList<InteractiveData> InteractiveObjects => _interactiveObjects;

    public MusicData Music => _musicData;

    public BattleObjectsLayerData BattleObjectsLayer => _battleObjectsLayerData;

    /// <summary>The first and the last way point.</summary>
    public Board WayBoard => field ??= new Board { Left = _trajectory[0], Right = _trajectory[^1] };

    /// <summary>Builds a new open spline through the way points on every read.</summary>
    public SplineEngineBase MotionTrajectory
    {
        get
        {
            var spline = new BezierSplineEngine();
            spline.ControlPoints.AddRange(_trajectory.Select(point => new BezierSplinePoint(point.Position, SplinePointType.Smooth)));
            spline.Build(closeSpline: false);
            return spline;
        }
    }

    public PlacePoint? FindPlacePoint(string id) => _placePoints.Find(point => point.Id == id);

    public sealed class Board
    {
        public Transform Left { get; init; } = null!;

        public Transform Right { get; init; } = null!;
    }

    public sealed class ParallaxData
    {
        public ParallaxTypeEnum ParallaxType { get; init; }

        /// <summary>How much faster than the ground the layer passes by: below 0 it is far away, above 0 near.</summary>
        public float Speed { get; init; }

        public IReadOnlyList<SceneObject> ParallaxObjects { get; init; } = [];
    }

    public sealed class InteractiveData
    {
        /// <summary>The <c>OrvanId</c> of the object's design record.</summary>
        public string InstanceId { get; init; } = "";

        public SceneObject? Obj { get; init; }
    }

    public sealed class PlacePoint
    {
        public string Id { get; init; } = "";

        /// <summary>0 at the start of the path, 1 at its end.</summary>
        public float Value { get; init; }
    }

    public sealed class MusicData
    {
        public AudioDefinition OutBattleMusic { get; init; } = new();

        public AudioDefinition InBattleMusic { get; init; } = new();

        /// <summary>Plays under the music for as long as the room is shown.</summary>
        public AudioDefinition? Ambience { get; init; }

        public AudioDefinition[] All => Ambience == null ? [OutBattleMusic, InBattleMusic] : [OutBattleMusic, InBattleMusic, Ambience];
    }

    public sealed class BattleObjectsLayerData
    {
        /// <summary>Shown only while exploring.</summary>
        public IReadOnlyList<SceneObject?> DisableObjects { get; init; } = [];

        /// <summary>Shown only in battle.</summary>
        public IReadOnlyList<SceneObject?> EnableObjects { get; init; } = [];
    }
}
