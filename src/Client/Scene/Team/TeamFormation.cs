using System.Numerics;
using Client.Personages;
using Engine.Graphics;
using Engine.Objects;
using static Client.Scenes.InputController;

namespace CoreGameplay;

/// <summary>Puts units on the place points of the team's container, immediately or by letting them run there.</summary>
internal sealed class TeamFormation
{
    public const int TeamPlaces = 3;

    private const int GuestPlace = TeamPlaces + 1;

    private readonly IReadOnlyDictionary<int, Transform> _places;
    private readonly Dictionary<int, float> _xFacingRight;
    private readonly List<AbstractUnit> _runners = [];
    private readonly float _runSpeed;

    /// <param name="turnSeconds">How long the two outer units take to change sides. Every other run has the same speed.</param>
    public TeamFormation(IReadOnlyDictionary<int, Transform> places, float turnSeconds)
    {
        _places = places;
        _xFacingRight = places.ToDictionary(place => place.Key, place => place.Value.LocalPosition.X);
        var reach = _xFacingRight.Where(place => place.Key <= TeamPlaces).Max(place => Math.Abs(place.Value));
        _runSpeed = 2 * reach / Math.Max(turnSeconds, 0.001f);
    }

    public DirectionType Facing { get; private set; } = DirectionType.Right;

    /// <summary>The place after those of the team, from the middle of the container.</summary>
    public float GuestX => _places[GuestPlace].LocalPosition.X;

    /// <summary>Mirrors the place points; the units stay where they are.</summary>
    public void Face(DirectionType direction)
    {
        Facing = direction;
        foreach (var (slot, point) in _places)
        {
            point.LocalPosition = point.LocalPosition with { X = _xFacingRight[slot] * (int)direction };
        }
    }

    /// <summary>Gives the unit a place and that place's drawing order, without moving it.</summary>
    public void Assign(AbstractUnit unit, int place)
    {
        unit.RequireModule<IParametersModule>().FormationIndex = place;
        var group = _places[place].Object.Get<SortingGroup>()!;
        var view = unit.RequireModule<IViewModule>();
        view.SortingLayer = group.SortingLayer;
        view.SortingOrder = group.SortingOrder;
    }

    public void Place(AbstractUnit unit)
    {
        StopRun(unit);
        unit.RequireModule<IViewModule>().ContainerPosition = PlaceOf(unit);
    }

    /// <summary>Lets the units that are off their places run there.</summary>
    public void StartRuns(IEnumerable<AbstractUnit> units)
    {
        _runners.Clear();
        _runners.AddRange(units.Where(unit => WayOf(unit) != Vector3.Zero));
    }

    /// <summary>Returns true if a unit has arrived.</summary>
    public bool AdvanceRuns(float seconds)
    {
        var runners = _runners.Count;
        for (var index = runners - 1; index >= 0; index--)
        {
            var unit = _runners[index];
            var way = WayOf(unit);
            if (Math.Abs(way.X) <= _runSpeed * seconds)
            {
                Place(unit);
            }
            else
            {
                unit.RequireModule<IViewModule>().ContainerPosition += way * (_runSpeed * seconds / Math.Abs(way.X));
            }
        }

        return _runners.Count < runners;
    }

    /// <summary>How fast the unit moves along x within the container.</summary>
    public float SpeedOf(AbstractUnit unit) => _runners.Contains(unit) ? Math.Sign(WayOf(unit).X) * _runSpeed : 0;

    public void StopRun(AbstractUnit unit) => _runners.Remove(unit);

    private Vector3 PlaceOf(AbstractUnit unit) => _places[unit.RequireModule<IParametersModule>().FormationIndex].LocalPosition;

    private Vector3 WayOf(AbstractUnit unit) => PlaceOf(unit) - unit.RequireModule<IViewModule>().ContainerPosition;
}
