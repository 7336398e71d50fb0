using Engine.Assets;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>The widgets of an interactive object's name plate and speech bubble; filled by its template.</summary>
public sealed class InteractiveUIData : Component
{
    public NameUIData Name { get; init; } = null!;

    public BubbleUIData Bubble { get; init; } = null!;

    public sealed class NameUIData
    {
        public CanvasGroup NameContainer { get; init; } = null!;

        public Image NameIcon { get; init; } = null!;

        public Image Background { get; init; } = null!;

        public TextLabel NameText { get; init; } = null!;

        /// <summary>Shown while the cost depends on what the player chooses.</summary>
        public SceneObject UnknownStaminaContainer { get; init; } = null!;

        public SceneObject StaminaContainer { get; init; } = null!;

        public Image StaminaIcon { get; init; } = null!;

        public Picture RegularBackSprite { get; init; } = null!;

        public Picture DangerBackSprite { get; init; } = null!;

        public Picture RegularStaminaSprite { get; init; } = null!;

        public Picture DangerStaminaSprite { get; init; } = null!;

        public TextLabel StaminaCostRegularText { get; init; } = null!;

        public TextLabel StaminaCostDangerText { get; init; } = null!;

        public SceneObject JumpDirectionContainer { get; init; } = null!;

        public SceneObject JumpStaminaContainer { get; init; } = null!;

        /// <summary>The arrows for top, right, bottom and left.</summary>
        public IReadOnlyList<SceneObject> JumpDirectionIcons { get; init; } = [];

        public TextLabel JumpStaminaCostText { get; init; } = null!;
    }

    public sealed class BubbleUIData
    {
        public CanvasGroup BubbleContainer { get; init; } = null!;

        public TextLabel BubbleText { get; init; } = null!;

        /// <summary>Mirrored when the object turns.</summary>
        public RectTransform BubbleBack { get; init; } = null!;
    }
}
