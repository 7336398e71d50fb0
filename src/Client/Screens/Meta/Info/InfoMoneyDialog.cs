using Base;
using Client.Explorer;
using Client.Framework.App;

namespace Client.Screens.Meta;

/// <summary>The information on a money. It can open over a stage, whose input it switches off meanwhile.</summary>
public sealed class InfoMoneyDialog : InfoDialog<IInfoMoneyModel>
{
    private readonly MoneyItemView _itemView = null!;
    private ExplorerFacade _explorer = null!;

    [Inject]
    public void Init(ExplorerFacade explorer) => _explorer = explorer;

    protected override void ShowSubject(IInfoMoneyModel model)
    {
        State.SetState(model.LabelType);
        _itemView.SetData(model.Id);
        ShowUsers(_itemView.Static is { UnitSuggest: true } ? UnitsModel.GetUnitsForMoney(model.Id) : []);
        Disposable.Add(Handler.GetScorerProperty(_itemView.Static!.ScorerId).Subscribe(_ => ShowMissing(model.Needed)));
    }

    // Energy and experience come from the run itself.
    protected override bool TellsWhen(IInfoMoneyModel model) => model.LabelType == LabelItemType.Money;

    protected override void OnShowing(Action callback)
    {
        _explorer.Controller.SetActivationState(ActivationState.ShowGui);
        base.OnShowing(callback);
    }

    protected override void OnHiding(Action callback)
    {
        _explorer.Controller.SetActivationState(ActivationState.HideGui);
        base.OnHiding(callback);
    }
}
