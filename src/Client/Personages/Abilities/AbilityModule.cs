using System.Numerics;
using Client.Battle;
using Client.Explorer;
using Client.Framework.App;
using Client.Scenes;
using CoreGameplay;
using Engine.Animation;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;
using RiziVuder.Data;
using static Client.Scenes.CoroutineTaskManager;

namespace Client.Personages;

/// <summary>The base of the unit and mob ability modules: the run-in, the camera, shots and the timing of result frames.</summary>
public abstract class AbilityModule(IAblilityBattleData[] abilities, CoroutineTaskManager taskManager, ModuleContainer container) : IAbilityModule
{
    // A melee attacker returns after this time even if its way-back clip never raises "StartMove".
    private const float WayBackTimeoutSeconds = 1;
    private const float FallbackWayBackSeconds = 0.3f;

    protected readonly ModuleContainer modules = container;
    protected readonly CoroutineTaskManager TASK_MANAGER = taskManager;
    protected bool currentAbilityIsMelee;

    private bool _isRunning;
    private RunIn _runIn;

    private enum RunIn
    {
        AtHome,
        AtTarget,
        Returning,
    }

    public int Count => abilities.Length;

    public bool IsPlaying => _isRunning || _runIn != RunIn.AtHome;

    protected static ICameraEffectController CameraEffector => IIC.Get<IEnviromentControl>().CameraEffector;

    private static float ZoomTime => IIC.Get<IExplorerData>().Game.ZoomTime;

    public IAblilityBattleData? GetAbility(AbilityType abilityType) => Array.Find(abilities, ability => ability.Mode == abilityType);

    public IAblilityBattleData? GetAbility(int id) => Array.Find(abilities, ability => ability.Id == id);

    public IAblilityBattleData? GetAbility(string animationId) => Array.Find(abilities, ability => ability.AnimationId == animationId);

    public abstract IEnumerator<Wait?> UseAbility(
        IAblilityBattleData ability, AbstractPersonage? target, List<FrameAbility>? externalEvents, Action? forceTurnOver, params object[] additionalParams);

    protected static int GetMainTarget(AbstractPersonage? target) => target?.GetModule<IParametersModule>()?.Id ?? IBattleCommands.NoTarget;

    /// <summary>Executes frames at their times without an animation, at least one frame of the game apart.</summary>
    protected static IEnumerator<Wait?> PlayFrames(IEnumerable<FrameAbility>? frames, float startTime, Action<FrameAbility>? afterFrame)
    {
        var previous = startTime;
        foreach (var frame in frames ?? [])
        {
            yield return frame.Time > previous ? Wait.Seconds(frame.Time - previous) : Wait.EndOfFrame;
            previous = frame.Time;
            frame.Execute();
            afterFrame?.Invoke(frame);
        }
    }

    /// <summary>Prepares an animated ability.</summary>
    /// <param name="time">The length of its animation.</param>
    /// <param name="direction">Where the camera zooms if the ability has no target.</param>
    protected void StartAbility(out MeleeParameters? meleeParameters, AbstractPersonage? target, float time, int direction, object[]? additionalParams)
    {
        currentAbilityIsMelee = additionalParams is { Length: > 0 };
        Trace($"StartAbility [target = {target?.GetModule<IParametersModule>()?.Id}/isMelee = {currentAbilityIsMelee}]");
        meleeParameters = currentAbilityIsMelee ? CreateMeleeParameters(additionalParams!) : null;
        modules.Require<IMotionModule>().SetMotionMeleeParameters(meleeParameters);
        if (!currentAbilityIsMelee && target == null)
        {
            CameraEffector.ZoomIn(Math.Min(time, ZoomTime), direction, 0);
        }
    }

    /// <summary>Prepares an ability without animation.</summary>
    protected void StartAbility(out MeleeParameters? meleeParameters, object[]? additionalParams)
    {
        currentAbilityIsMelee = additionalParams is { Length: > 0 };
        Trace($"StartAbility empty [target = Non/isMelee = {currentAbilityIsMelee}]");
        meleeParameters = currentAbilityIsMelee ? CreateViewMeleeParameters(additionalParams!) : null;
        if (meleeParameters != null)
        {
            modules.Require<IMotionModule>().SetMotionMeleeParameters(meleeParameters);
        }
    }

    /// <summary>Runs the animation with the frames that fall within it, then the later frames, then <see cref="EndAbility"/>.</summary>
    protected IEnumerator<Wait?> PlayAnimated(
        float duration, List<FrameAbility>? frames, Func<List<FrameAbility>, IEnumerator<Wait?>> animate, Action<FrameAbility> afterLateFrame)
    {
        var (inTime, late) = AbstractPersonage.SplitFrameAbility(frames, duration);
        _isRunning = true;
        yield return Wait.For(animate(inTime));
        if (late.Count > 0)
        {
            yield return Wait.For(PlayFrames(late, duration, afterLateFrame));
        }

        if (_runIn == RunIn.AtTarget)
        {
            TASK_MANAGER.AddTask(EnsureWayBack(), Priority.RunOutQueue);
        }

        yield return Wait.For(EndAbility());
        _isRunning = false;
    }

    /// <summary>Zooms out after a ranged ability. After a melee one the way back does that.</summary>
    protected virtual IEnumerator<Wait?> EndAbility()
    {
        Trace($"EndAbility [{currentAbilityIsMelee}]");
        if (currentAbilityIsMelee)
        {
            yield break;
        }

        CameraEffector.ZoomOut(ZoomTime);
        yield return Wait.Seconds(ZoomTime);
    }

    protected virtual MeleeParameters CreateMeleeParameters(object[] additionalParams) => CreateViewMeleeParameters(additionalParams);

    /// <summary>Sends a shell to each target, or plays an effect on each if <paramref name="shellDuration"/> is 0.</summary>
    protected virtual void RangeAttackEvent(string id, string orvanId, float shellDuration, List<int> targets)
    {
        if (modules.Get<IViewModule>() is not { } view)
        {
            return;
        }

        // All units: one that this very frame has killed is no longer in the current team.
        List<AbstractPersonage> members = [.. IIC.Get<IEnemyControl>().CurrentTeam, .. IIC.Get<IUnitsControl>().AllUnits];
        foreach (var targetId in targets.Distinct().Where(targetId => targetId != IBattleCommands.NoTarget))
        {
            if (members.Find(member => GetMainTarget(member) == targetId) is not { } target)
            {
                if (!IIC.Get<IActivationProvider>().IsLeaving)
                {
                    ErrorUtility.SendError($"[Personage/AbilityModule]: range attack [{view.Instance.Name}], no mob or unit with id [{targetId}]");
                }
            }
            else if (view.GetObjectById(orvanId) is not Template template)
            {
                return;
            }
            else if (shellDuration != 0)
            {
                FlyShell(template.CreateApart(), view, target.RequireModule<IViewModule>(), shellDuration);
            }
            else
            {
                target.GetModule<IEffectModule>()?.Play(orvanId, template.CreateApart(), true);
            }
        }
    }

    /// <summary>Handles "StartMove" of an ability's clip: the run-in of a melee ability, otherwise a camera focus towards the targets.</summary>
    /// <param name="direction">The side on which the opponents stand.</param>
    protected void StartMove(string id, float seconds, int direction)
    {
        if (!currentAbilityIsMelee)
        {
            var heals = GetAbility(id)?.Influence.Contains(InfluenceType.Heal) == true;
            CameraEffector.Focus(seconds, heals ? -direction : direction, 0);
            return;
        }

        CameraEffector.ZoomIn(seconds, direction, 0);
        _runIn = RunIn.AtTarget;
        TASK_MANAGER.AddTask(modules.Require<IMotionModule>().MoveToTarget(seconds), Priority.RunOutQueue);
    }

    /// <summary>Handles "StartMove" of the way-back clip.</summary>
    protected void StartWayBack(float seconds)
    {
        CameraEffector.ZoomOut(seconds);
        _runIn = RunIn.Returning;
        modules.Get<IBattleModule>()?.ActiveAction(true);
        TASK_MANAGER.AddTask(modules.Require<IMotionModule>().MoveFromTarget(seconds), Arrive, Priority.RunOutQueue);

        void Arrive()
        {
            _runIn = RunIn.AtHome;
            modules.Get<IBattleModule>()?.ActiveAction(false);
        }
    }

    /// <summary>Forwards a clip event to the effect module.</summary>
    protected void PlayEffect(string eventName) => modules.Get<IEffectModule>()?.Play(eventName);

    private static void Trace(string message) => LogUtility.Trace(message, LogSystemType.Personage_AbilityModule);

    private IEnumerator<Wait?> EnsureWayBack()
    {
        var time = LogicController.I.Loop.Time;
        for (var waited = 0f; _runIn == RunIn.AtTarget && waited < WayBackTimeoutSeconds; waited += time.Delta)
        {
            yield return null;
        }

        if (_runIn == RunIn.AtTarget && modules.Get<IMotionModule>() != null)
        {
            StartWayBack(FallbackWayBackSeconds);
        }
    }

    private MeleeParameters CreateViewMeleeParameters(object[] additionalParams)
    {
        var view = modules.Require<IViewModule>();
        return new MeleeParameters
        {
            SourcePosition = view.ViewPosition,
            SourceSortingLayer = view.SortingLayer,
            SourceSortingOrder = view.SortingOrder,
            TargetPosition = view.InverseTransformPoint((Vector3)additionalParams[0]),
            TargetSortingLayer = (int)additionalParams[1],
            TargetSortingOrder = (int)additionalParams[2],
        };
    }

    private void FlyShell(SceneObject shell, IViewModule source, IViewModule target, float seconds)
    {
        var impact = shell.GetInChildren<ParticleSystem>(includeInactive: true);
        var renderer = shell.GetAllInChildren<Drawable>(includeInactive: true).Find(drawable => drawable is not ParticleSystem) ?? shell.Get<ParticleSystem>();
        if (renderer == null)
        {
            ErrorUtility.Error("[Personage/AbilityModule]: range attack error, renderer (sprite or particle system) not found", LogSystemType.Default);
            shell.Destroy();
            return;
        }

        shell.SetActive(true);
        renderer.SortingLayer = source.SortingLayer;
        renderer.SortingOrder = source.SortingOrder;

        // Read now: the target may be gone when the shell arrives.
        var aim = new Vector3(target.Bounds.Center, 0);
        var targetLayer = target.SortingLayer;
        var targetOrder = target.SortingOrder + 1;

        // A task of its own, so that the shooter's death leaves no shell hanging in the air.
        CoroutineTaskManager.Task.Create(TweenUtils.Move(shell.Transform.Position, aim, seconds, Fly)).Subscribe(Land).Start();

        void Fly(Vector3 position, float progress)
        {
            shell.Transform.Position = position;
            if (progress >= 0.5f)
            {
                renderer.SortingLayer = targetLayer;
                renderer.SortingOrder = targetOrder;
            }
        }

        void Land()
        {
            renderer.IsEnabled = renderer == impact;
            impact?.Object.SetActive(true);
            shell.Destroy(2 * (impact?.MainDuration ?? 0));
        }
    }
}
