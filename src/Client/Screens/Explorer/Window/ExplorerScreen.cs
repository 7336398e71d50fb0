/*
 * Turns the requests that the model publishes into a popup or unit panel over the stage. A
 * published window, unit id or ability id first runs HideWindows, then fills the matching opener
 * or panel and places it by the model's point. The model must therefore store the point and other
 * details before it publishes, as its setters do. Closing runs the other way: the openers' hide
 * event and HideTooltip both call the model's Click, which gives the stage its input back.
 */
using System.Numerics;
using Base;
using Client.Explorer;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Story;
using Engine.Canvas;
using RiziVuder.Logic.Static;

namespace Client.Screens.Explorer;

/// <summary>The invisible window over a stage. It opens the popups and unit panels that the HUD asks for, one at a time.</summary>
public sealed class ExplorerScreen : BaseWindow<ExplorerModel>
{
    private readonly SetTooltipCreator _room = null!;
    private readonly SetTooltipCreator _battleProgress = null!;
    private readonly SetTooltipCreator _buffs = null!;
    private readonly SetTooltipCreator _ability = null!;
    private readonly SetTooltipCreator _downAbility = null!;
    private readonly SetTooltipCreator _resources = null!;
    private readonly SetTooltipCreator _mana = null!;
    private readonly ExplorerUnitPanel _explorerUnit = null!;
    private readonly BattleUnitPanel _battleUnit = null!;
    private readonly TooltipHideController _hide = null!;
    private readonly RectTransform _pivotUnit = null!;
    private WidgetModel _widget = null!;
    private ExplorerModel _model = null!;

    /// <summary>
    /// An opener left out of this list would be neither prepared, hidden nor connected to the
    /// model.
    /// </summary>
    private SetTooltipCreator[] Openers => [_room, _battleProgress, _buffs, _ability, _downAbility, _resources, _mana];

    [Inject]
    public void Init(WidgetModel widget) => _widget = widget;

    public void HideTooltip()
    {
        // Called directly because the unit panels are no openers, so no OnTooltipHide reports
        // their closing.
        _model.Click(null, true);
        HideWindows();
    }

    /// <summary>Removes every popup except that of the ability buttons, without telling the stage.</summary>
    public void HideWindows()
    {
        // Returns to the normal layer; a request that needs the raised one sets it again after
        // this method.
        SetOverLesson(false);
        foreach (var opener in Openers.Where(opener => opener != _downAbility))
        {
            opener.Hide();
        }

        _hide.Object.SetActive(false);
        _explorerUnit.Object.SetActive(false);
        _battleUnit.Object.SetActive(false);
    }

    /// <summary>Opens a section's popup and returns the rectangle that it points at.</summary>
    public RectTransform Show(ExplorerWindow window) => window switch
    {
        ExplorerWindow.RoomInfo => Open<RoomTooltip, IRoom>(_room, _model.Explorer.RoomData.CurrentRoom),
        ExplorerWindow.BattleProgress => Open<BattleProgressTooltip, BattleProgressTooltip.Data>(
            _battleProgress, new(_model.Battle?.CountEnemies ?? 0, _model.Battle?.LiveEnemies ?? 0, _model.Battle?.Description ?? "")),
        ExplorerWindow.Buffs => Open<BuffsTooltip, BuffsTooltip.Data>(
            _buffs, new([.. _model.Explorer.PlayerBuffs.Select(buff => buff.StaticData.Id)])),
        ExplorerWindow.Resources => Open<ResourceTooltip, ResourceTooltip.Data>(_resources, new(Click)),
        ExplorerWindow.Mana => Open(_mana),
        _ => throw new ClientException($"No window type = {window}"),
    };

    /// <summary>Fills and shows the panel that fits the situation.</summary>
    public BaseUnitPanel ShowUnit(int unitId)
    {
        // The explorer's flag decides, not the presence of a battle in the model, which keeps the
        // latest one after it has ended.
        if (_model.Explorer.IsBattle)
        {
            _battleUnit.Object.SetActive(true);
            _battleUnit.Init(_model.Old, _model.Battle!);
            _battleUnit.SetData(unitId);
            return _battleUnit;
        }

        _explorerUnit.Object.SetActive(true);
        // Init comes before SetData, which searches the data stored here. For an unknown id the
        // panel still opens, with its former content.
        _explorerUnit.Init(_model.Old, _model.Explorer);
        _explorerUnit.SetData(unitId);
        return _explorerUnit;
    }

    /// <summary>A money was chosen in the resources popup.</summary>
    public void Click(int moneyId)
    {
        _resources.Close();
        _widget.OpenMoneyInfo(moneyId, isShort: false);
    }

    public void UpdateTransform(RectTransform rect) => rect.AnchoredPosition = _model.Point.AsVector2();

    protected override void OnCreated()
    {
        _hide.Init(TooltipHideController.Mode.HideOutside, HideTooltip);
        _battleUnit.MemberGone += HideTooltip;
    }

    protected override void OnIniting(ExplorerModel model)
    {
        _model = model;
        model.OnHide += HideTooltip;
        foreach (var opener in Openers)
        {
            // Covers popups that close without HideTooltip: the stage gets its input back and the
            // layer returns to its normal order.
            opener.OnTooltipHide += model.Click;
            opener.OnTooltipHide += (_, _) => SetOverLesson(false);
        }

        Disposable.Add(Object.Loop.Idle.Add(() => Openers.Select(opener => (Action)opener.Prepare)));
        // These three follow changes only, since the values that the model starts with, such as
        // unit id 0, are not requests and must open nothing.
        Disposable.Add(model.Window.SubscribeToChanges(OnSectionRequested));
        Disposable.Add(model.UnitId.SubscribeToChanges(OnUnitRequested));
        Disposable.Add(model.AbilityId.SubscribeToChanges(OnAbilityRequested));
        HideWindows();
    }

    protected override void OnDisposing()
    {
        // The model is still null if the window goes before OnIniting has run.
        _model?.OnHide -= HideTooltip;
        foreach (var opener in Openers)
        {
            opener.Unsubscribe();
        }
    }

    private void OnSectionRequested(ExplorerWindow window)
    {
        HideWindows();
        Show(window);
    }

    private void OnUnitRequested(int unitId)
    {
        HideWindows();
        SetOverLesson(SelectionService.Active);
        // Must follow HideWindows, which switches this controller off. Only the unit panels need
        // it switched on here.
        _hide.Object.SetActive(true);
        // Only the horizontal position follows the point: a request at (120, -300) puts the pivot
        // at (120, 0).
        _pivotUnit.AnchoredPosition = new Vector2(_model.Point.X, 0);
        ShowUnit(unitId).UpdatePosition(_pivotUnit);
    }

    /// <summary>
    /// The event carries just the ability; its unit and show type are read from the model.
    /// </summary>
    private void OnAbilityRequested(int abilityId)
    {
        HideWindows();
        SetOverLesson(SelectionService.Active);
        var opener = _model.AbilityShowType == AbilityShowType.Bottom ? _downAbility : _ability;
        Open<AbilityTooltip, AbilityTooltip.Data>(opener, new(_model.AbilityUnitId, abilityId));
    }

    // Holding what a lesson points at explains it.
    private void SetOverLesson(bool isOver)
    {
        var layer = Object.Get<UiCanvas>()!;
        layer.OverridesSorting = isOver;
        // During a lesson the popup lies one screen step above the highlight, which would
        // otherwise cover it.
        layer.SortingOrder = isOver ? WindowLayers.Highlight + WindowLayers.ScreenStep : WindowLayers.Persistent;
    }

    private RectTransform Open<TTooltip, TData>(SetTooltipCreator opener, TData data)
        where TTooltip : class, ITooltipBehaviour<TData>
    {
        opener.SetData<TTooltip, TData>(data);
        return Open(opener);
    }

    private RectTransform Open(SetTooltipCreator opener)
    {
        var rect = (RectTransform)opener.Transform;
        // Placed before it is shown, so that it does not appear at the point of the previous
        // request.
        UpdateTransform(rect);
        opener.Show();
        return rect;
    }
}
