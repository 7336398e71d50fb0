using System.Collections.Immutable;
using Client.Scenes;
using Engine.Animation;
using Engine.Graphics;
using Engine.Objects;

namespace Client.Personages;

/// <summary>What a character's template tells its modules: the animator, marks, points, named objects and sounds.</summary>
public abstract class PersonageData : Data
{
    /// <summary>The names of animation events, in the order of <see cref="AnimationEventType"/>. A parameter follows the bar.</summary>
    public static readonly ImmutableArray<string> EventTypes =
    [
        "StartMove", "StopMove", "AutoPlayPS|", "PlayPS|", "StopPS|", "AutoPlaySequence|", "PlaySequence|", "StopSequence|",
        "PlayAudio|", "StopAudio|", "Death",
    ];

    private readonly Animator _animator = null!;
    private readonly SelectionData _selectionData = new();
    private readonly ShadowData _shadowData = new();
    private readonly BattlePointData _battlePointData = new();
    private readonly List<IdentifiersData> _identifiers = [];
    private readonly List<AudioDefinition> _audioDefinitions = [];

    /// <summary>Its object is the character's view, and carries the puppet.</summary>
    public Animator OrvanAnimator => _animator;

    public SelectionData Selection => _selectionData;

    public ShadowData Shadow => _shadowData;

    public BattlePointData BattlePoint => _battlePointData;

    public IReadOnlyList<AudioDefinition> AudioDefinitions => _audioDefinitions;

    /// <summary>The objects that animation events and result frames address. Throws when the template repeats an id.</summary>
    public IReadOnlyDictionary<string, object?> ObjectById => field ??= _identifiers.ToDictionary(entry => entry.Id, entry => entry.Obj);

    public sealed class SelectionData
    {
        private readonly SceneObject? _selectionObj = null;
        private readonly SceneObject? _outlineObj = null;

        /// <summary>Shown while the character can be chosen as a target.</summary>
        public SceneObject? SelectionObj => _selectionObj;

        /// <summary>Shown during the character's turn.</summary>
        public SceneObject? OutlineObj => _outlineObj;
    }

    public sealed class ShadowData
    {
        private readonly SpriteRenderer? _shadowRenderer = null;

        public SpriteRenderer? ShadowRenderer => _shadowRenderer;
    }

    public sealed class BattlePointData
    {
        private readonly Transform? _attackPoint = null;
        private readonly Transform? _gettingHitPoint = null;

        /// <summary>The point that a melee run-in brings onto the target's <see cref="GettingHitPoint"/>.</summary>
        public Transform? AttackPoint => _attackPoint;

        public Transform? GettingHitPoint => _gettingHitPoint;
    }

    public sealed class IdentifiersData
    {
        private readonly Identifier _id = default;
        private readonly object? _obj = null;

        public string Id => _id.Value;

        /// <summary>A particle system, an animator, a scene object, or a <see cref="Engine.Templates.Template"/> for what is copied: shots and hit effects.</summary>
        public object? Obj => _obj;
    }

    /// <summary>The animation of one ability.</summary>
    public sealed class AttackData
    {
        private readonly Identifier _id = default;
        private readonly MovrelDefinition _animate = new();
        private readonly AnimationEventDefinition _events = new();

        /// <summary>The ability's animation id.</summary>
        public string Id => _id.Value;

        public MovrelDefinition Animate => _animate;

        public AnimationEventDefinition Events => _events;
    }
}
