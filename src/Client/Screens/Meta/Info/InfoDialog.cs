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

    protected ViewDataHandler Handler { get; private set; } = null!;

    [Inject]
    public void InitInfo(IUnitsModel units, ViewDataHandler handler)
    {
        UnitsModel = units;
        Handler = handler;
    }

    public void SetOpen() => _model.State.Value = InfoDialogState.Open;

    public void SetClosed() => _model.State.Value = InfoDialogState.Closed;

    /// <summary>Shows the thing itself, and calls <see cref="ShowMissing"/> now and whenever the player's amount changes.</summary>
    protected abstract void ShowSubject(TModel model);

    /// <summary>Whether the dialog says how the thing comes when nothing gives it now.</summary>
    protected virtual bool TellsWhen(TModel model) => true;

    protected override void OnIniting(TModel model)
    {
        _model = model;
        ShowSubject(model);
        _panel.SetData(model.Search);
        var sources = model.Search.SearchItems.Values.Sum(ids => ids.Count);
        State.SetState(sources <= SourcesInLowWindow ? "Sources" : "ManySources");
        var isNowhere = sources == 0 && TellsWhen(model) && HasSearchedEverywhere(model.Search);
        Disposable.Add(model.State.Subscribe(state => State.SetState(isNowhere ? "Nowhere" : $"{state}")));
    }

    protected override void OnDisposing() => _panel.Clear();

    /// <param name="count">At 0 or below, the dialog looks as if nothing had been missing.</param>
    protected void ShowMissing(float count)
    {
        _neededText.SetNumberArgs(count);
        State.SetState(count > 0 ? _model.Type : InfoItemType.Common);
    }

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

    // A short dialog searches nothing, and during a run only what is sold on the way is listed.
    private static bool HasSearchedEverywhere(ISearchViewModel search) => search.SearchItems.ContainsKey(InfoSearchType.Stage);
}
