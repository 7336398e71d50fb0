using Client.Scenes;
using Engine.Animation;
using Engine.Assets;
using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;
using SkiaSharp;

namespace Client.Hud;

/// <summary>The parts of the HUD template, one block for each widget.</summary>
public sealed class UIData : Component
{
    public BaseData Base { get; init; } = null!;

    public SwitchModeData SwitchMode { get; init; } = null!;

    public SharedData Shared { get; init; } = null!;

    public HeaderData Header { get; init; } = null!;

    public ResourcesData Resources { get; init; } = null!;

    public ManaData Mana { get; init; } = null!;

    public GroupBuffsData GroupBuffs { get; init; } = null!;

    public ReserveData Reserve { get; init; } = null!;

    public StageData Stage { get; init; } = null!;

    public MapData Map { get; init; } = null!;

    public BattleData Battle { get; init; } = null!;

    public InitiativeData Initiative { get; init; } = null!;

    public CurrentUnitData CurrentUnit { get; init; } = null!;

    public AbiltiesData Abilities { get; init; } = null!;

    public AudioEventsData AudioEvents { get; init; } = null!;

    /// <summary>The panel that holds the widgets of one block.</summary>
    public abstract class BaseContainer
    {
        public CanvasGroup Container { get; init; } = null!;

        public RectTransform Rect => (RectTransform)Container.Transform;

        public void SetActive(bool isActive) => Container.Object.SetActive(isActive);
    }

    public sealed class BaseData
    {
        public UiCanvas UICanvas { get; init; } = null!;

        public CanvasGroup UICanvasGroup { get; init; } = null!;

        public Image FadeImage { get; init; } = null!;

        public AudioDefinition? UIAudio { get; init; }
    }

    public sealed class SwitchModeData : BaseContainer
    {
        /// <summary>Has the states "Open" and "Close".</summary>
        public Animator Curtain { get; init; } = null!;

        /// <summary>Seconds.</summary>
        public float OpenLength { get; init; }

        /// <summary>Seconds.</summary>
        public float CloseLength { get; init; }
    }

    public sealed class SharedData : BaseContainer
    {
        public Button ButtonReserve { get; init; } = null!;

        public RectTransform ReserveContainer { get; init; } = null!;

        public RectTransform GroupBuffContainer { get; init; } = null!;

        public RectTransform BattleGroupBuffPosition { get; init; } = null!;

        public RectTransform StageGroupBuffPosition { get; init; } = null!;

        public RectTransform NoMapGroupBuffPosition { get; init; } = null!;

        public RectTransform BattleNoMapReservePosition { get; init; } = null!;

        public RectTransform StageReservePosition { get; init; } = null!;
    }

    public sealed class HeaderData : BaseContainer
    {
        public Button ExitButton { get; init; } = null!;

        public Button InfoButton { get; init; } = null!;

        public Button QuestionButton { get; init; } = null!;

        public TextLabel InfoText { get; init; } = null!;

        /// <summary>The foes that later waves will bring; its parent is hidden when there are none.</summary>
        public TextLabel WaitingText { get; init; } = null!;

        public RectTransform InfoPosition { get; init; } = null!;

        public Row LayoutGroup { get; init; } = null!;

        /// <summary>Its width is that of the header in battle.</summary>
        public RectTransform BattleRect { get; init; } = null!;

        public RectTransform StageRect { get; init; } = null!;
    }

    public sealed class ResourcesData : BaseContainer
    {
        public Button ResourcesButton { get; init; } = null!;

        public TextLabel StaminaText { get; init; } = null!;

        public RectTransform InfoPosition { get; init; } = null!;

        public Button StaminaButton { get; init; } = null!;

        /// <summary>The label that flies to the object that stamina was spent on.</summary>
        public Template StaminaPrefab { get; init; } = null!;

        /// <summary>Seconds.</summary>
        public float StaminaMotionTime { get; init; }

        public Curve StaminaMotionCurve { get; init; } = null!;
    }

    public sealed class ManaData : BaseContainer
    {
        public Image Progress { get; init; } = null!;

        public TextLabel ProgressText { get; init; } = null!;

        public IReadOnlyList<SceneObject> FxFullMana { get; init; } = [];

        /// <summary>Cuts the bar; copied for each point after the first.</summary>
        public Template CellPrefab { get; init; } = null!;

        public Button InfoButton { get; init; } = null!;

        public RectTransform InfoPosition { get; init; } = null!;
    }

    public sealed class GroupBuffsData : BaseContainer
    {
        public Template BuffPrefab { get; init; } = null!;

        public Button InfoButton { get; init; } = null!;

        public RectTransform StagePosition { get; init; } = null!;

        public RectTransform InfoPosition { get; init; } = null!;
    }

    public sealed class ReserveData : BaseContainer
    {
        public TextLabel HeaderText { get; init; } = null!;

        /// <summary>Carries a <see cref="ReserveUnitUIData"/>.</summary>
        public Template UnitPrefab { get; init; } = null!;

        /// <summary>Has the clip "reserve", in which the panel comes.</summary>
        public ClipPlayer Motion { get; init; } = null!;

        /// <summary>Shown instead of the cards while the reserve is empty.</summary>
        public SceneObject EmptyNote { get; init; } = null!;

        public Picture RegularHp { get; init; } = null!;

        public Picture CriticalHp { get; init; } = null!;
    }

    public sealed class StageData : BaseContainer
    {
        public SceneObject HeaderResourceBack { get; init; } = null!;

        /// <summary>Its first child is the target of the walking lesson.</summary>
        public CanvasGroup DirectionHelper { get; init; } = null!;

        /// <summary>Parts of the hint that stay unmirrored when it points to the left.</summary>
        public IReadOnlyList<Transform> DirectionHelperLabels { get; init; } = [];

        /// <summary>Has the trigger "Activate".</summary>
        public Animator DirectionHelperAnimator { get; init; } = null!;
    }

    public sealed class MapData : BaseContainer
    {
        public RectTransform MiniMapContainer { get; init; } = null!;

        public RectTransform FullMapContainer { get; init; } = null!;

        public ScrollView FullMapScroller { get; init; } = null!;

        public CanvasGroup MiniMapMode { get; init; } = null!;

        public CanvasGroup FullMapMode { get; init; } = null!;

        public Button FullMapButton { get; init; } = null!;

        public RectTransform UnitPoint { get; init; } = null!;

        public Template IconIOPrefab { get; init; } = null!;

        /// <summary>Explains the signs of the full map: one child for each, which shows the sign first.</summary>
        public SceneObject Legend { get; init; } = null!;

        /// <summary>Covers the drawing of a hidden room on the full map.</summary>
        public Template HiddenRoomPrefab { get; init; } = null!;

        public RectTransform InfoPosition { get; init; } = null!;
    }

    public sealed class BattleData : BaseContainer
    {
        public Button SpeedButton { get; init; } = null!;

        /// <summary>One object for each speed, from speed 1.</summary>
        public IReadOnlyList<SceneObject> SpeedValues { get; init; } = [];
    }

    public sealed class InitiativeData : BaseContainer
    {
        /// <summary>A button whose children are the mob frame, the unit frame, the first marker and the holder of the portrait.</summary>
        public Template IconPrefab { get; init; } = null!;

        /// <summary>A smaller button with the same children, for who acts again before others.</summary>
        public Template RepeatPrefab { get; init; } = null!;

        public DragEvents SwipeEventTrigger { get; init; } = null!;

        public RectTransform TargetPosition { get; init; } = null!;
    }

    public sealed class CurrentUnitData : BaseContainer
    {
        public Image UnitIcon { get; init; } = null!;

        public Image AbilityIcon { get; init; } = null!;

        public Button AbilityInfoButton { get; init; } = null!;

        public TextLabel AbilityTitleText { get; init; } = null!;

        /// <summary>Its children are an image and a label.</summary>
        public Template AbilityParameterPrefab { get; init; } = null!;

        /// <summary>Its first child is an image.</summary>
        public Template AbilityStatusPrefab { get; init; } = null!;

        public RectTransform InfoPosition { get; init; } = null!;
    }

    public sealed class AbiltiesData : BaseContainer
    {
        public AbilityData BaseAbility { get; init; } = null!;

        public AbilityData SpecialAbility { get; init; } = null!;

        public AbilityData UltimateAbility { get; init; } = null!;

        /// <summary>The colour of the mana text of an ability that costs mana.</summary>
        public SKColor CostColor { get; init; }

        public SKColor GainColor { get; init; }

        public sealed class AbilityData
        {
            public PointerEvents Btn { get; init; } = null!;

            public Image Icon { get; init; } = null!;

            /// <summary>Shown while the ability is not the selected one.</summary>
            public SceneObject Active { get; init; } = null!;

            public SceneObject Selection { get; init; } = null!;

            public SceneObject Disabled { get; init; } = null!;

            public TextLabel Text { get; init; } = null!;

            /// <summary>Shakes the ability's cost.</summary>
            public ClipPlayer Price { get; init; } = null!;

            public RectTransform InfoPosition { get; init; } = null!;
        }
    }

    public sealed class AudioEventsData
    {
        public AudioDefinition AbilityTouchAudio { get; init; } = null!;

        public AudioDefinition AbilityHeaderTouchAudio { get; init; } = null!;

        public AudioDefinition AbilityLongTouchAudio { get; init; } = null!;

        public AudioDefinition BattleSpeedTouchAudio { get; init; } = null!;

        public AudioDefinition ExitTouchAudio { get; init; } = null!;

        public AudioDefinition ResourceTouchAudio { get; init; } = null!;

        public AudioDefinition InitiativeTouchAudio { get; init; } = null!;

        public AudioDefinition MiniMapTouchAudio { get; init; } = null!;

        public AudioDefinition GroupBuffTouchAudio { get; init; } = null!;

        public AudioDefinition ReserveTouchAudio { get; init; } = null!;

        public AudioDefinition RoomTitleTouchAudio { get; init; } = null!;

        public AudioDefinition ExitMapTouchAudio { get; init; } = null!;

        public AudioDefinition OpenCurtainAudio { get; init; } = null!;

        public AudioDefinition CloseCurtainAudio { get; init; } = null!;

        public AudioDefinition CloseCurtainWinAudio { get; init; } = null!;

        public AudioDefinition CloseCurtainLoseAudio { get; init; } = null!;

        public AudioDefinition ShowBubbleAudio { get; init; } = null!;

        public AudioDefinition ResourceClickAudio { get; init; } = null!;

        public AudioDefinition ResourceCollectAudio { get; init; } = null!;

        public AudioDefinition DropResourcesAudio { get; init; } = null!;

        public Dictionary<UIAudioEventTypeEnum, AudioDefinition> ByType() => new()
        {
            [UIAudioEventTypeEnum.AbilityTouch] = AbilityTouchAudio,
            [UIAudioEventTypeEnum.AbilityHeaderTouch] = AbilityHeaderTouchAudio,
            [UIAudioEventTypeEnum.AbilityLongTouch] = AbilityLongTouchAudio,
            [UIAudioEventTypeEnum.BattleSpeedTouch] = BattleSpeedTouchAudio,
            [UIAudioEventTypeEnum.ExitTouch] = ExitTouchAudio,
            [UIAudioEventTypeEnum.ResourceTouch] = ResourceTouchAudio,
            [UIAudioEventTypeEnum.InitiativeTouch] = InitiativeTouchAudio,
            [UIAudioEventTypeEnum.MiniMapTouch] = MiniMapTouchAudio,
            [UIAudioEventTypeEnum.GroupBuffTouch] = GroupBuffTouchAudio,
            [UIAudioEventTypeEnum.ReserveTouch] = ReserveTouchAudio,
            [UIAudioEventTypeEnum.RoomTitleTouch] = RoomTitleTouchAudio,
            [UIAudioEventTypeEnum.ExitMapTouch] = ExitMapTouchAudio,
            [UIAudioEventTypeEnum.OpenCurtain] = OpenCurtainAudio,
            [UIAudioEventTypeEnum.CloseCurtain] = CloseCurtainAudio,
            [UIAudioEventTypeEnum.CloseCurtainWin] = CloseCurtainWinAudio,
            [UIAudioEventTypeEnum.CloseCurtainLose] = CloseCurtainLoseAudio,
            [UIAudioEventTypeEnum.ShowBubble] = ShowBubbleAudio,
            [UIAudioEventTypeEnum.ResourceClick] = ResourceClickAudio,
            [UIAudioEventTypeEnum.ResourceCollect] = ResourceCollectAudio,
            [UIAudioEventTypeEnum.DropResources] = DropResourcesAudio,
        };
    }
}
