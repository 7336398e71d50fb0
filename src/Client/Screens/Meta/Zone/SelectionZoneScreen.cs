/*
 * Creates the content of the model's zone and redraws from a single subscription to the selected
 * stage. ShowStage hands the id to the content, the card and the bar, and sets the state
 * containers. A press on the bar comes back through OnBarPressed and goes to the model, and what
 * the model publishes leads to ShowStage again. OnDisposing takes down the content, which
 * OnIniting creates anew.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Animation;
using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Screens.Meta;

/// <summary>The zone's isles beside the card and the action bar of the selected stage.</summary>
public sealed class SelectionZoneScreen : BaseWindow<SelectionZoneModel>
{
    private readonly ZoneItemView _zoneView = null!;
    private readonly TooltipCreator _tooltip = null!;
    private readonly ScrollView _scrollRect = null!;
    private readonly StageItemView _currentView = null!;
    private readonly ClipPlayer _cardMotion = null!;
    private readonly StageSpecTargetWidget? _specTargetWidget = null;
    private readonly SimpleContainerHandler? _missionContainer = null;
    private readonly StateTransitionContainer _state = null!;

    /// <summary>"Show" until the stage's goal is reached, then "Hide".</summary>
    private readonly StateTransitionContainer _stateToggle = null!;
    private readonly StateTransitionContainer _bottomState = null!;
    private readonly StageBottomPanel _bar = null!;

    /// <summary>Shown while a stage other than the story's is selected.</summary>
    private readonly SceneObject _toStory = null!;
    private ViewDataHandler _handler = null!;
    private WidgetModel _navigation = null!;
    private ISelectionZoneModel _model = null!;
    /// <summary>
    /// Exists from OnIniting to OnDisposing, and is null outside that span.
    /// </summary>
    private ZoneContent? _content;
    /// <summary>
    /// The stage shown last, or null before the first; AnimateChange compares against it.
    /// </summary>
    private int? _shownStageId;
    /// <summary>
    /// Stays set until a late update finds a selected area to scroll to.
    /// </summary>
    private bool _needsCentring;

    [Inject]
    public void Init(ViewDataHandler handler, WidgetModel navigation)
    {
        _handler = handler;
        _navigation = navigation;
    }

    public void SelectProgress() => _model.SetCurrent();

    public void Go() => _model.Go();

    public void Buy() => _model.Buy();

    public void AutoWin() => _model.AutoWin();

    public void WarningAutoWin() => _navigation.ShowWarning(HardCodeIds.AutoWinWarningTitle, HardCodeIds.AutoWinWarningDesc);

    protected override void OnIniting(SelectionZoneModel model)
    {
        _model = model;
        _zoneView.SetStaticData(model.ZoneId);
        _tooltip.SetData<ZoneTooltip, IZone>(_zoneView.Static);

        var contentId = ResourceUtility.BuildId(_zoneView.Static.OrvanId, ResourceType.Content);
        _content = _handler.GetGameObject(contentId)!.Create<ZoneContent>(_scrollRect.Object);
        // The content is created by hand here, so it is injected here too, before it gets the
        // model.
        InjectView(_content.Object);
        _scrollRect.Content = _content.Object.Get<RectTransform>();
        _content.SetData(model);

        // Reset before subscribing, because ShowStage must find no earlier stage when it first
        // runs; otherwise the opening would play the card's motion.
        _shownStageId = null;
        _needsCentring = true;
        Disposable.Add(model.SelectedStageId.Subscribe(ShowStage));
    }

    protected override void OnDisposing()
    {
        // The bar holds its own subscription to the stage's tries, which has to end with the
        // window.
        _bar.Clear();
        // Detached before the content is destroyed, so that the scroll view does not keep a
        // destroyed transform.
        _scrollRect.Content = null;
        _content?.Object.Destroy();
        _content = null;
    }

    // Not at binding: a hidden view has no sizes yet.
    protected override void OnLateUpdate()
    {
        if (_needsCentring && _content?.SelectedArea is { } area)
        {
            _needsCentring = false;
            // The opening jumps to the stage; later changes scroll there through AnimateChange.
            _scrollRect.ScrollTo(area, glides: false);
        }
    }

    private void ShowStage(int stageId)
    {
        var stage = _model.GetStageModel(stageId);
        // The content learns of the selection first, since AnimateChange scrolls to its
        // SelectedArea further down.
        _content!.SetSelected(stageId);
        _specTargetWidget?.SetData(stageId);
        _currentView.SetData(stageId, stage);
        _missionContainer?.SetData(_model.GetMissionUnits(stageId), (unitId, item) =>
            item.GetItemComponent<StatViewComponent>().SetData(null, null, _handler.UnitStatic.Units[unitId].OrvanId));
        _state.SetState(GetState(stage));
        // The story has come to an announcement: there is nothing more to play.
        if (stage.Static.ComingSoon && _model.IsZoneCurrent && stageId == _model.Current)
        {
            // Replaces the state set just above, so it has to come after it.
            _state.SetState("StoryTold");
        }

        // Index 0 is the stage's goal; the entries after it are the stars.
        _stateToggle.SetState(stage.CompleteDifficulty[0].Value ? "Hide" : "Show");
        _bottomState.SetState(stage.Static.NoExit ? "NoExit" : "Exit");
        _bar.SetData(stageId, OnBarPressed);
        _toStory.SetActive(!_model.IsZoneCurrent || stageId != _model.Current);
        AnimateChange(stageId);
    }

    /// <summary>
    /// A stage that is both coming soon and a transfer counts as coming soon. The content decides
    /// for the rest.
    /// </summary>
    private ZoneContent.State GetState(IStageModel stage) => stage.Static switch
    {
        { ComingSoon: true } => ZoneContent.State.ComingSoon,
        { IsTransfer: true } => ZoneContent.State.Transfer,
        _ => _content!.GetState(stage),
    };

    private void AnimateChange(int stageId)
    {
        // Moves only on a real change: null to 12 is the opening, 12 to 12 is the redraw after
        // Buy, and 12 to 13 plays the motion and scrolls.
        if (_shownStageId != null && _shownStageId != stageId && _content!.SelectedArea is { } area)
        {
            _cardMotion.Play("postcard");
            _scrollRect.ScrollTo(area);
        }

        _shownStageId = stageId;
    }

    private void OnBarPressed(int stageId, StageBottomPanel.Result result)
    {
        // Anything but Buy and AutoWin runs the stage.
        Action action = result switch
        {
            StageBottomPanel.Result.Buy => Buy,
            StageBottomPanel.Result.AutoWin => AutoWin,
            _ => Go,
        };
        action();
    }
}
