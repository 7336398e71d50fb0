/*
 * Replaces a mob's ability module so that one ability, the charge, moves the whole root instead of
 * striking in melee. UseAbility stores the path in the motion module and then plays the clip; the
 * clip's start-move event sets off the run, and the end of the run calls ComeBack, which starts
 * the entrance. The path has to be stored before the clip plays, because the run is given only a
 * duration and ComeBack reads its starting point from the same parameters.
 */
using System.Numerics;
using Client.Battle;
using Client.Scenes;
using Engine.Graphics;
using Engine.Loop;
using RiziVuder.Data;

namespace Client.Personages;

/// <summary>A mob whose charge runs off the left of the screen; it then comes back in from the right.</summary>
public sealed class BlacksmithLogic : AbstractMob
{
    public override void Initialize(object data)
    {
        modules.Register<IAbilityModule, BlacksmithAbiltyModule>();
        base.Initialize(data);
    }

    public sealed class BlacksmithAbiltyModule(IAblilityBattleData[] abilities, CoroutineTaskManager taskManager, ModuleContainer container)
        : MobAbilityModule(abilities, taskManager, container)
    {
        private const string ChargeId = "abl_Blacksmith_attack";

        private IViewModule View => modules.Require<IViewModule>();

        private IMotionModule Motion => modules.Require<IMotionModule>();

        public override IEnumerator<Wait?> UseAbility(
            IAblilityBattleData ability, AbstractPersonage? target, List<FrameAbility>? externalEvents, Action? forceTurnOver, params object[] additionalParams)
        {
            if (ability.AnimationId != ChargeId)
            {
                yield return Wait.For(base.UseAbility(ability, target, externalEvents, forceTurnOver, additionalParams));
                yield break;
            }

            StartAttackAbility();
            yield return Wait.For(AbilityWithAnimation(GetMainTarget(target), ability, externalEvents, forceTurnOver));
        }

        protected override void AbilityEventHandler(string id, string eventName)
        {
            // Other events of the charge clip, such as hits or effects, still go to the base
            // handler.
            if (id != ChargeId || !IsStartMove(eventName))
            {
                base.AbilityEventHandler(id, eventName);
                return;
            }

            // The run lasts as long as the animator reports for this clip, so movement and
            // animation end together.
            var seconds = modules.Require<IMobAnimator>().GetMoveToUnitTime(id);
            TASK_MANAGER.AddTask(Motion.MoveToTarget(seconds), ComeBack, CoroutineTaskManager.Priority.RunOutQueue);
        }

        private void StartAttackAbility()
        {
            // Not melee: the mob returns with its entrance, not with the way-back clip.
            currentAbilityIsMelee = false;
            // Layer and order are the same at both ends, so only the position changes during the
            // run.
            Motion.SetMotionMeleeParameters(new MeleeParameters
            {
                SourcePosition = View.ContainerPosition,
                SourceSortingLayer = View.SortingLayer,
                SourceSortingOrder = View.SortingOrder,
                TargetPosition = GetOutscreenPosition(),
                TargetSortingLayer = View.SortingLayer,
                TargetSortingOrder = View.SortingOrder,
            });
        }

        private Vector3 GetOutscreenPosition()
        {
            // A screen width plus the figure's width clears the left edge from any place on the
            // screen. With a screen 20 wide and a figure 3 wide, a root at x = 5 goes to 5 - 23 =
            // -18.
            var screenWidth = IIC.Get<IRuntimeDataStorage>().Get<Camera>().OrthographicBounds().Size.X;
            return View.ContainerPosition - new Vector3(screenWidth + View.Bounds.Size.X, 0, 0);
        }

        private void ComeBack()
        {
            // The root goes back to its starting place before the entrance begins. The action
            // stays active until the entrance ends; the battle module is looked up again then, and
            // may be gone.
            View.ContainerPosition = Motion.GetMotionMeleeParameter()!.SourcePosition;
            modules.Require<IBattleModule>().ActiveAction(true);
            Motion.MoveToPosition(() => modules.Get<IBattleModule>()?.ActiveAction(false));
        }
    }
}
