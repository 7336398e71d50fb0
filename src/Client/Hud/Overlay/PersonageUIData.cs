using Engine.Assets;
using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;

namespace Client.Hud;

/// <summary>The parts of the overlay above a character.</summary>
public sealed class PersonageUIData : Component
{
    public SceneObject Container { get; init; } = null!;

    public UiCanvas UICanvas { get; init; } = null!;

    /// <summary>Moves between the battle position and the stage position.</summary>
    public RectTransform HUDTransform { get; init; } = null!;

    public RectTransform Dummy_HUD_Battle_Position { get; init; } = null!;

    public RectTransform Dummy_HUD_Stage_Position { get; init; } = null!;

    public HealthUIData Health { get; init; } = null!;

    public BubbleUIData Bubble { get; init; } = null!;

    public BuffsData Buffs { get; init; } = null!;

    public LevelUpData LevelUp { get; init; } = null!;

    public sealed class HealthUIData : UIData.BaseContainer
    {
        /// <summary>Its children are the back image and the front image.</summary>
        public Template HealthSegmentPrefab { get; init; } = null!;

        public Template HealthChangePrefab { get; init; } = null!;

        public Picture RegularHp { get; init; } = null!;

        public Picture CriticalHp { get; init; } = null!;

        /// <summary>Shown while the previewed hit would kill.</summary>
        public SceneObject PrecalculateDeathIcon { get; init; } = null!;

        /// <summary>The bar's current segments. They outlive the view, which is created again when a unit returns from the reserve.</summary>
        internal List<SceneObject> Segments { get; } = [];
    }

    public sealed class BubbleUIData : UIData.BaseContainer
    {
        public TextLabel BubbleText { get; init; } = null!;

        public RectTransform Dummy_Stage_Position { get; init; } = null!;

        public RectTransform Dummy_Battle_Position { get; init; } = null!;
    }

    /// <summary>The width of the container is the diameter of the arc of icons.</summary>
    public sealed class BuffsData : UIData.BaseContainer
    {
        public Template BuffPrefab { get; init; } = null!;

        /// <summary>The title that floats up when a buff arrives.</summary>
        public Template BuffAddPrefab { get; init; } = null!;
    }

    public sealed class LevelUpData : UIData.BaseContainer
    {
        public TextLabel LevelText { get; init; } = null!;
    }
}
