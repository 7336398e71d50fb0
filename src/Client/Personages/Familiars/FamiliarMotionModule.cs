using System.Numerics;
using Client.Framework.App;
using Client.Scenes;
using Engine.Loop;
using Engine.Objects;

namespace Client.Personages;

/// <summary>Walks a familiar's small form, and runs its full-size form to a melee target and back.</summary>
public interface IFamiliarMotionModule
{
    /// <summary>True from the start of a melee ability until the familiar is back.</summary>
    bool HasMeleeParameter { get; }

    void Motion(bool state);

    IEnumerator<Wait?> MoveToTarget(float time);

    IEnumerator<Wait?> MoveFromTarget(float time);

    void SetMotionMeeleParameters(MeleeParameters? currentMeleeParameters);
}

/// <param name="attackPoint">Its local x is how far short of the unit's destination the familiar stops.</param>
public class FamiliarMotionModule(Transform? attackPoint, ModuleContainer modules) : IFamiliarMotionModule
{
    private readonly IFamiliarViewModule _view = modules.Require<IFamiliarViewModule>();
    private MeleeParameters? _currentMeleeParameters;

    // Kept apart from the current record: the unit may prepare its next ability before the familiar has turned back.
    private MeleeParameters? _lastRunIn;

    public bool HasMeleeParameter => _currentMeleeParameters != null;

    public void Motion(bool state)
    {
        _view.DowntimeAction(cancel: state);
        modules.Require<IMiniFamiliarAnimator>().Motion(state, modules.Require<IFamiliarEffectModule>().Play);
    }

    public IEnumerator<Wait?> MoveToTarget(float time)
    {
        if (_currentMeleeParameters is not { } melee)
        {
            ReportNotMelee(_view.Instance.Parent);
            yield break;
        }

        _lastRunIn = melee;
        var reach = attackPoint?.LocalPosition.X ?? _view.FamiliarBounds.Size.X / 2;
        yield return Wait.For(Run(melee.TargetPosition - new Vector3(reach, 0, 0), melee.TargetSortingOrder + 1, time));
    }

    public IEnumerator<Wait?> MoveFromTarget(float time)
    {
        if ((_lastRunIn ?? _currentMeleeParameters) is not { } melee)
        {
            ReportNotMelee(_view.Instance);
            yield break;
        }

        yield return Wait.For(Run(melee.SourcePosition + _view.DistanceToUnit, melee.SourceSortingOrder - 1, time));
        // The next ability may have been prepared while the familiar was still on its way.
        if (_currentMeleeParameters == melee)
        {
            _currentMeleeParameters = null;
        }
    }

    public void SetMotionMeeleParameters(MeleeParameters? currentMeleeParameters) => _currentMeleeParameters = currentMeleeParameters;

    private static void ReportNotMelee(SceneObject? owner) => ErrorUtility.Error(
        $"[Familiar/MotionModule]: familiar [{owner?.Name}] has an incorrect ability configured, it is marked as melee, but it is not", LogSystemType.Default);

    private IEnumerator<Wait?> Run(Vector3 end, int sortingOrder, float time) => TweenUtils.Move(_view.ContainerPosition, end, time, (position, progress) =>
    {
        // A familiar that was hidden on its way has already been put back.
        if (!_view.IsEnabled)
        {
            return;
        }

        _view.ContainerPosition = position;
        if (progress >= 0.5f)
        {
            _view.FamiliarSortingOrder = sortingOrder;
        }
    });
}
