/*
 * Holds the animation settings of a familiar's small form as read-only properties over private
 * fields that start out empty, with walking driven by a boolean parameter.
 */
namespace Client.Personages;

/// <summary>The template data of a familiar's small form.</summary>
public sealed class MiniFamiliarData : PersonageData
{
    private readonly MovrelDefinition _motion = new() { DataType = MovrelDefinition.Boolean };
    private readonly AnimationEventDefinition _motionEvents = new();
    private readonly List<ActionData> _actions = [];

    /// <summary>The walking flag.</summary>
    public MovrelDefinition Motion => _motion;

    public AnimationEventDefinition MotionEvents => _motionEvents;

    /// <summary>Idle actions.</summary>
    public IReadOnlyList<ActionData> Actions => _actions;

    /// <summary>
    /// Pairs an idle action with its own events, whereas the idle lists of MobData and UnitData
    /// hold definitions alone.
    /// </summary>
    public sealed class ActionData
    {
        private readonly MovrelDefinition _action = new();
        private readonly AnimationEventDefinition _actionEvents = new();

        public MovrelDefinition Action => _action;

        public AnimationEventDefinition ActionEvents => _actionEvents;
    }
}
