using System.Numerics;
using Client.Scenes;
using Engine.Animation;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;

namespace Client.Personages;

/// <summary>One projectile that flies in an arc from its thrower to the middle of the opposing side.</summary>
internal sealed class BallisticThrow
{
    // In front of every figure: within the thrower's sorting group it would pass behind some of its targets.
    private const int FlightOrder = 900;

    private readonly ThrowData _data;
    private readonly SceneObject _projectile;
    private readonly ParticleSystem? _impact;
    private readonly float _speed;
    private readonly float _startX;
    private readonly float _targetX;

    private BallisticThrow(ThrowData data, Template template, IViewModule thrower, Vector3 target, float speed)
    {
        _data = data;
        _speed = speed;
        _targetX = target.X;
        _projectile = template.CreateApart();
        _impact = _projectile.GetInChildren<ParticleSystem>(includeInactive: true);
        thrower.SetChildToContainer(_projectile.Transform);
        _startX = _projectile.Transform.LocalPosition.X;
        MoveTo(_startX);
        _projectile.SetActive(true);
        foreach (var drawable in _projectile.GetAllInChildren<Drawable>())
        {
            drawable.IgnoresSortingGroups = true;
            drawable.SortingLayer = thrower.SortingLayer;
            drawable.SortingOrder = FlightOrder;
        }
    }

    /// <summary>Returns null when the thrower has no throw data or no such projectile, or cannot reach the target at its angle.</summary>
    /// <param name="target">A point in the world.</param>
    public static BallisticThrow? Prepare<TData>(ModuleContainer thrower, string orvanId, Vector3 target)
        where TData : ThrowData
    {
        var view = thrower.Require<IViewModule>();
        if (thrower.Require<Data>().GetAdditionalData<TData>() is not { } data || view.GetObjectById(orvanId, validate: false) is not Template template)
        {
            return null;
        }

        var localTarget = view.InverseTransformPoint(target);
        var speed = TweenUtils.GetBallisticThrowSpeed(localTarget, data.ThrowAngle, data.StartThrowHeight);
        return float.IsFinite(speed) && speed > 0 ? new BallisticThrow(data, template, view, localTarget, speed) : null;
    }

    /// <summary>Flies out, shows its impact effect at the turning point, and vanishes back at the thrower.</summary>
    public void FlyOutAndBack() => Start(OutAndBack());

    /// <summary>Flies out and leaves its impact effect where it lands.</summary>
    public void FlyOut() => Start(Out());

    // Hosted by the projectile rather than the thrower's queue, so that the thrower's death leaves nothing hanging in the air.
    private void Start(IEnumerator<Wait?> flight) => _projectile.Loop.Start(flight, _projectile);

    private IEnumerator<Wait?> OutAndBack()
    {
        yield return Fly(_startX, _targetX, spin: 1);
        _impact?.Object.SetActive(true);
        yield return Fly(_targetX, _startX, spin: -1);
        _projectile.Destroy();
    }

    private IEnumerator<Wait?> Out()
    {
        yield return Fly(_startX, _targetX, spin: 1);
        if (_impact != null)
        {
            _impact.Object.SetParent(null);
            _impact.Object.SetActive(true);
            _impact.Object.Destroy(2 * _impact.MainDuration);
        }

        _projectile.Destroy();
    }

    private Wait Fly(float fromX, float toX, int spin) => Wait.For(TweenUtils.Float(fromX, toX, _data.FlyingTime, x =>
    {
        MoveTo(x);
        _projectile.Transform.LocalEulerAngles += new Vector3(0, 0, spin * _projectile.Loop.Time.Delta * _data.SpeedRotation);
    }));

    private void MoveTo(float x) => _projectile.Transform.LocalPosition = TweenUtils.GetBallisticThrowPosition(x, _speed, _data.ThrowAngle, _data.StartThrowHeight);
}
