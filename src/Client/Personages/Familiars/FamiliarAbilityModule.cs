/*
 * Plays the attack of a familiar's full-size form and turns the events of its animation into runs
 * or effects. UseAbility starts the attack as a task, whose events reach AbilityEventHandler or,
 * for the way back, MoveFromMobEventHandler. Both end in Handle, where a start-move event launches
 * a run by the motion module and any other event is played as an effect.
 */
using Client.Scenes;
using Engine.Loop;

namespace Client.Personages;

/// <summary>Plays the attack of a familiar's full-size form. It exists only in battle.</summary>
public interface IFamiliarAbilityModule
{
    void UseAbility(string id);
}

public class FamiliarAbilityModule(ModuleContainer modules) : IFamiliarAbilityModule, IDisposable
{
    private CoroutineTaskManager.ITask? _moveTask;

    private IFamiliarAnimator Animator => modules.Require<IFamiliarAnimator>();

    private IFamiliarMotionModule Motion => modules.Require<IFamiliarMotionModule>();

    public virtual void UseAbility(string id)
    {
        var view = modules.Require<IFamiliarViewModule>();
        // The small form cannot attack, and the trigger would wait for the next time the familiar grows.
        if (!view.IsActive)
        {
            return;
        }

        view.ResetDefferdOutline();
        // The handler for the way back is passed only while melee parameters are set, so the
        // motion module must receive them before this call.
        var attack = Animator.Ability(id, eventName => AbilityEventHandler(id, eventName), Motion.HasMeleeParameter ? MoveFromMobEventHandler : null);
        CoroutineTaskManager.Task.Create(attack).Start();
    }

    public virtual void Dispose() => _moveTask?.Stop();

    protected virtual void AbilityEventHandler(string id, string eventName) => Handle(eventName, () => Motion.MoveToTarget(Animator.GetAbilityMoveTime(id)));

    protected virtual void MoveFromMobEventHandler(string eventName) => Handle(eventName, () => Motion.MoveFromTarget(Animator.GetMoveFromMobTime()));

    /// <summary>
    /// The move comes as a delegate so that its duration is looked up only for a start-move event.
    /// </summary>
    private void Handle(string eventName, Func<IEnumerator<Wait?>> move)
    {
        if (AbstractPersonage.IsStartMove(eventName))
        {
            _moveTask = CoroutineTaskManager.Task.Create(move()).Start();
        }
        else
        {
            modules.Require<IFamiliarEffectModule>().Play(eventName);
        }
    }
}
