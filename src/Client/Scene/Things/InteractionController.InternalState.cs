/*
 * Ties the scene parts of one interactive object to the explorer's data about it. The latest data
 * and state are kept next to four flags: on screen, in reach, in battle and tap pending. Whenever
 * one of these is set, Refresh works out the visibility, the plate and the three activators again
 * from all of them, so the order in which changes arrive does not matter. The controller feeds in
 * the changes, receives the activators' reports as their handler, and disposes the object when the
 * room is cleared.
 */
using Client.Explorer;
using Engine.Objects;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Scenes;

public sealed partial class InteractionController
{
    /// <summary>One interactive object of the current room. It keeps the object's scene parts in step with what it is told.</summary>
    private sealed class InternalState : IDisposable
    {
        private readonly IInteractiveActivationHandler _handler;
        private readonly TriggerActivation _contact;
        private readonly ImpassableActivation _barrier;
        private readonly ThingLook? _look;
        private InteractiveState _state;
        private bool _isOnScreen;
        private bool _isInReach;
        private bool _isBattle;

        public InternalState(IInteractiveObject record, SceneObject sceneObject, IInteractiveActivationHandler handler)
        {
            var explorer = IIC.Get<IExplorerData>();
            _handler = handler;
            _state = explorer.GetInteractiveObjectState(record.Id).Value;
            _look = sceneObject.GetInParents<ThingLook>();
            Hover = sceneObject.GetInChildren<ThingHover>(includeInactive: true);
            Record = record;
            Object = sceneObject;
            Data = explorer.GetInteractiveObjectData(record.Id).Value;
            // Find and InitializeActivator read Object and Record, so both must be assigned before
            // this point.
            Tap = InitializeActivator<TapActivation>();
            _contact = InitializeActivator<TriggerActivation>();
            _barrier = InitializeActivator<ImpassableActivation>();

            var widgets = Find<InteractiveUIData>();
            Bubble = Find<BubbleActivation>();
            Bubble.Initialize(widgets.Bubble);
            Plate = Find<NameActivation>();
            // The callback runs Refresh, which uses the plate and all three activators, so it is
            // hooked up only once they exist.
            Plate.Subscribe(isOnScreen => Change(ref _isOnScreen, isOnScreen));
            Plate.Initialize(
                widgets.Name, Bubble, record.Title, IconOf(record), StaminaCost(), Data.Danger, Data.Backlight, (int)record.JumpDirection,
                _state.Type == InteractiveType.NoVisibleActivate, record.AutoRotate);
        }

        public IInteractiveObject Record { get; }

        public SceneObject Object { get; }

        public TapActivation Tap { get; }

        public NameActivation Plate { get; }

        public BubbleActivation Bubble { get; }

        public ThingHover? Hover { get; }

        public InteractiveObjectData Data { get; private set; }

        public float X => Object.Transform.Position.X;

        public bool IsVisible => IsVisibleType(_state.Type);

        /// <summary>
        /// NoVisibleActivate is the case that is activatable without being visible, so neither
        /// property implies the other.
        /// </summary>
        public bool IsActivatable => _state.Type is InteractiveType.VisibleActivate or InteractiveType.NoVisibleActivate;

        /// <summary>
        /// Impassable data alone does not make an obstacle: in a state that is neither visible nor
        /// activatable the object bars nothing.
        /// </summary>
        public bool IsObstacle => Data.Impassable && (IsVisible || IsActivatable);

        public bool IsOpenWay => Plate.IsJump() && IsActivatable;

        /// <summary>While a request for it is open, a way takes no second tap.</summary>
        public bool IsTapPending { get; private set; }

        public void SetData(InteractiveObjectData data)
        {
            Data = data;
            Plate.UpdateAsDanger(data.Danger);
            Refresh();
        }

        public void SetState(InteractiveState state)
        {
            _state = state;
            Refresh();
        }

        /// <summary>What lies behind an obstacle is neither highlighted nor takes taps.</summary>
        public void SetInReach(bool isInReach)
        {
            // The controller calls this for every object after each change in the room, so an
            // unchanged value must not cost a Refresh. The flag starts as false, so an object
            // takes no taps until it has been found in reach.
            if (isInReach != _isInReach)
            {
                Change(ref _isInReach, isInReach);
            }
        }

        public void SetTapPending(bool isPending)
        {
            IsTapPending = isPending;
            Refresh();
        }

        public void SetBattle(bool isBattle)
        {
            Plate.EnableBacklight(!isBattle);
            if (isBattle)
            {
                // The team takes its places, and the words would seem to be somebody else's.
                Bubble.Hide();
            }

            Change(ref _isBattle, isBattle);
        }

        /// <summary>
        /// An activation without settings counts as having no triggers, because null compared with
        /// true gives false.
        /// </summary>
        public bool HasTrigger(ActivationTriggerType trigger) =>
            IsActivatable && _state.AvailableActivations.Any(activation => activation.Settings?.Triggers.Values.Contains(trigger) == true);

        public void PlayActivation(InveractiveViewData view)
        {
            // The answer to a request may come after the room was left, when the scene object can
            // already be destroyed.
            if (!Object.IsDestroyed)
            {
                Plate.Activation(view.EffectId, view.AnimationId);
                _look?.PlayUse(isSpent: !string.IsNullOrEmpty(view.AnimationId));
            }
        }

        public void Dispose()
        {
            Tap.Unsubscribe(_handler);
            _contact.Unsubscribe(_handler);
            _barrier.Unsubscribe(_handler);
            Plate.Subscribe(null);
        }

        private void Change(ref bool flag, bool value)
        {
            // The flag is passed by reference so that it is stored before Refresh reads it.
            flag = value;
            Refresh();
        }

        private void Refresh()
        {
            var isHiddenForBattle = _isBattle && !Record.BattleVisibility;
            // A visible object goes inactive in a battle unless its record has BattleVisibility.
            // An invisible but activatable one stays active even then, since its activators need
            // an active object.
            Object.SetActive(IsVisible ? !isHiddenForBattle : IsActivatable);
            _look?.Show(_state.Type, isHiddenForBattle);
            Plate.UpdateVisible(_state.Type == InteractiveType.NoVisibleActivate, _state.Type == InteractiveType.VisibleActivate);
            // A plate that fades out keeps its cost, so that it does not change its width meanwhile.
            if (IsActivatable)
            {
                // The cost is null if any available activation is not automatic, and also if there
                // are none or none of them has a stamina cost. Otherwise the first cost found is
                // shown.
                Plate.UpdateStamina(StaminaCost());
            }

            Plate.UpdateBacklight(Data.Backlight && _isInReach);
            // A tap needs all four conditions, while a contact ignores reach and pending requests.
            // The barrier below follows the data alone, so it holds the team even when the plate
            // is off screen.
            Tap.Enabled(_isOnScreen && _isInReach && !IsTapPending && HasTrigger(ActivationTriggerType.TapObject));
            _contact.Enabled(_isOnScreen && HasTrigger(ActivationTriggerType.ContractGroup));
            _barrier.Enabled(Data.Impassable);
        }

        /// <summary>The cost is known in advance only when the player has nothing to choose.</summary>
        private IFormula? StaminaCost() => _state.AvailableActivations.All(activation => activation.Settings?.Auto == true)
            ? _state.AvailableActivations.Select(activation => activation.Cost?.Stamina).FirstOrDefault(cost => cost != null)
            : null;

        private T InitializeActivator<T>()
            where T : class, IInteractiveActivation
        {
            var activator = Find<T>();
            // The shared base switches an activator off in Initialize, so it stays silent until
            // the first Refresh decides otherwise.
            activator.Initialize(Record.OrvanId!);
            activator.Subscribe(_handler);
            return activator;
        }

        /// <summary>
        /// Inactive children are searched too, because the object may be hidden when the room is
        /// built. A missing part throws, unlike the optional Hover and look.
        /// </summary>
        private T Find<T>()
            where T : class => Object.GetInChildren<T>(includeInactive: true)
                ?? throw new InvalidOperationException($"The interactive object '{Record.OrvanId}' has no {typeof(T).Name}");
    }
}
