using System.Numerics;
using Client.Personages;
using Engine.Graphics;
using Engine.Objects;
using static Client.Scenes.InputController;

namespace CoreGameplay;

/// <summary>Puts units on the place points of the team's container, at once or by letting them run there.</summary>
internal sealed class TeamFormation(IReadOnlyDictionary<int, Transform> places, float runSeconds)
{
    private readonly Dictionary<int, float> _xFacingRight = places.ToDictionary(place => place.Key, place => place.Value.LocalPosition.X);
    private readonly List<(AbstractUnit Unit, Vector3 From, Vector3 To)> _runs = [];
    private float _runProgress;

    public DirectionType Facing { get; private set; } = DirectionType.Right;

    /// <summary>Mirrors the place points; the units stay where they are.</summary>
    public void Face(DirectionType direction)
    {
        Facing = direction;
        foreach (var (slot, point) in places)
        {
            point.LocalPosition = point.LocalPosition with { X = _xFacingRight[slot] * (int)direction };
        }
    }

    /// <summary>Gives the unit a place and that place's drawing order, without moving it.</summary>
    public void Assign(AbstractUnit unit, int place)
    {
        unit.RequireModule<IParametersModule>().FormationIndex = place;
        var group = places[place].Object.Get<SortingGroup>()!;
        var view = unit.RequireModule<IViewModule>();
        view.SortingLayer = group.SortingLayer;
        view.SortingOrder = group.SortingOrder;
    }

    public void Place(AbstractUnit unit)
    {
        Forget(unit);
        unit.RequireModule<IViewModule>().ContainerPosition = PlaceOf(unit);
        unit.GetModule<IMotionModule>()?.TurnAround(Facing);
    }

    /// <summary>Lets the units that are off their places run there.</summary>
    public void StartRuns(IEnumerable<AbstractUnit> units)
    {
        _runs.Clear();
        _runProgress = 0;
        foreach (var unit in units)
        {
            var from = unit.RequireModule<IViewModule>().ContainerPosition;
            if (from != PlaceOf(unit))
            {
                _runs.Add((unit, from, PlaceOf(unit)));
            }
        }
    }

    /// <summary>Returns true in the call in which the runners arrive.</summary>
    public bool AdvanceRuns(float seconds)
    {
        if (_runs.Count == 0)
        {
            return false;
        }

        _runProgress = runSeconds > 0 ? Math.Min(1, _runProgress + (seconds / runSeconds)) : 1;
        foreach (var (unit, from, to) in _runs)
        {
            unit.RequireModule<IViewModule>().ContainerPosition = Vector3.Lerp(from, to, _runProgress);
        }

        if (_runProgress < 1)
        {
            return false;
        }

        _runs.Clear();
        return true;
    }

    /// <summary>How fast the unit moves along x within the container.</summary>
    public float SpeedOf(AbstractUnit unit) => _runs.Where(run => run.Unit == unit).Sum(run => (run.To.X - run.From.X) / runSeconds);

    public void Forget(AbstractUnit unit) => _runs.RemoveAll(run => run.Unit == unit);

    private Vector3 PlaceOf(AbstractUnit unit) => places[unit.RequireModule<IParametersModule>().FormationIndex].LocalPosition;
}
