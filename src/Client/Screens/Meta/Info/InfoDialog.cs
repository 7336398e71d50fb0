using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;
using Client.Screens.Units;

namespace Client.Screens.Meta;

/// <summary>A dialog that shows a thing, how much of it is missing, who can use it and where to get it.</summary>
public abstract class InfoDialog<TModel> : BaseWindow<TModel>
    where TModel : class, IInfoModel
{
    private const int SourcesInLowWindow = 2;

    private readonly LogicTextComponent _neededText = null!;
    private readonly SearchPanel _panel = null!;
    private readonly ScrollContainerHandler? _units = null;
    private TModel _model = null!;

    protected StateTransitionContainer State { get; set; } = null!;

    protected IUnitsModel UnitsModel { get; private set; } = null!;

    [Inject]
    public void InitInfo(IUnitsModel units) => UnitsModel = units;

    public void SetOpen() => _model.State.Value = InfoDialogState.Open;

    public void SetClosed() => _model.State.Value = InfoDialogState.Closed;

    /// <summary>Shows the thing itself and returns how much of it is missing.</summary>
    protected abstract float ShowSubject(TModel model);

    protected override void OnIniting(TModel model)
    {
        _model = model;
        _neededText.SetNumberArgs(ShowSubject(model));
        State.SetState(model.Type);
        State.SetState(model.Search.SearchItems.Values.Sum(ids => ids.Count) switch
        {
            0 => "NoSources",
            <= SourcesInLowWindow => "Sources",
            _ => "ManySources",
        });
        _panel.SetData(model.Search);
        Disposable.Add(model.State.Subscribe(state => State.SetState(state)));
    }

    protected override void OnDisposing() => _panel.Clear();

    protected void ShowUsers(IEnumerable<(int UnitId, bool IsNeeded)> users)
    {
        var all = users.ToList();
        State.SetState(all.Count > 0 ? "Units" : "NoUnits");
        _units?.SetArrayData(all, (index, item) =>
        {
            item.GetItemComponent<UnitItemView>().SetData(all[index].UnitId);
            item.FindItemComponent<StateTransitionContainer>()?.SetState(all[index].IsNeeded ? "Needed" : "NoNeeded");
        });
    }
}
