using Base;
using Client.Flow;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Client.Screens.Units;
using Engine.Canvas;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

namespace Client.Framework.Widgets;

/// <summary>The single place through which the shared view parts open windows.</summary>
public sealed class WidgetModel(IGuiService gui, ITransactionService transaction, IClientLogicContext context, GameLoop loop, HostEnvironment environment)
{
    private readonly ObservableValue<bool> _isOpen = new(false);

    public event Action? OnUpdateOffer;

    /// <summary>Whether the help markers are shown.</summary>
    public IObservableValue<bool> IsOpen => _isOpen;

    /// <summary>The device's time in UTC Unix seconds.</summary>
    public long CurrentTime => environment.Now;

    /// <summary>The same with fractions of a second.</summary>
    public double ExactTime => (environment.Clock.GetUtcNow() - DateTimeOffset.UnixEpoch).TotalSeconds;

    public void GoTo(WindowElement element) => Find(element).Open();

    /// <inheritdoc cref="IGuiService.Prepare"/>
    public void Prepare(WindowElement element, Button way) => Find(element).Prepare(way);

    /// <inheritdoc cref="PrepareSelectionScenario"/>
    public void PrepareZone(int zoneId, IReachable way) => transaction.Execute(new PrepareSelectionScenario(way, zoneId), null);

    public void SetOpenHelp(bool value) => _isOpen.Value = value;

    public void ShowLock(int building) => Open<LockedElementModel>(model => model.SetData(building));

    /// <summary>Both arguments are text labels.</summary>
    public void ShowWarning(string title, string description) => Open<LockedElementModel>(model => model.SetLockedText(title, description));

    public void OpenMoneyInfo(int id, bool isShort) => Open<InfoMoneyModel>(model => model.SetMoney(id, isShort));

    public void OpenItemInfo(int id, bool isShort) => Open<InfoInventoryModel>(model => model.SetData(id, isShort));

    public void OpenMoneyNeeded(int id, int count) => Open<InfoMoneyModel>(model => model.SetMoneyNeeded(id, count));

    public void OpenItemNeeded(int id, float count) => Open<InfoInventoryModel>(model => model.SetNeeded(id, count));

    public void OpenUnitInfo(int id, bool isShortInfo) => Open<InfoUnitModel>(model => model.SetData(id, isShortInfo));

    public void OpenUnitNeeded(int id) => Open<InfoUnitModel>(model => model.SetNeeded(id));

    public void OpenAbility(int unitId, int abilityId) => Open<AbilityDialogModel>(model => model.Init(unitId, abilityId));

    /// <param name="id">The unit whose missions are listed.</param>
    public void ShowMission(int id) => Open<UnitMissionsModel>(model => model.Init(id));

    public void ShowOffer(int id, bool isUnasked = false)
    {
        var dialog = gui.GetData<OfferDialogModel>();
        dialog.Show(model => model.SetData(dialog, id, isUnasked));
    }

    public void ShowGacha(int currentId) => Open<GachaViewModel>(model => model.SetSelect(currentId));

    public void OpenZone(int zoneId) => transaction.Execute(new OpenSelectionScenario(zoneId), null);

    /// <summary>Opens the zone of a stage with that stage selected.</summary>
    public void OpenStage(int stageId) => transaction.Execute(new OpenSelectionScenario(null, stageId), null);

    public void Back() => gui.Back();

    public void Home() => Open<LobbyModel>();

    /// <summary>Always null: offers reach the widgets through the goods model.</summary>
    public IOffer? GetOfferData() => null;

    public void UpdateOffers() => OnUpdateOffer?.Invoke();

    /// <summary>At the end of the frame, raises the player's level as far as the experience allows and announces each new level.</summary>
    public void UpdatePlayerLevel() => loop.Start(LevelUp());

    private Destination Find(WindowElement element) => element switch
    {
        WindowElement.Gacha => To<GachaViewModel>(),
        WindowElement.Unit => To<UnitsListModel>(),
        WindowElement.Settings => To<SettingsModel>(),
        WindowElement.Map => To<MapModel>(),
        WindowElement.Zone => new(() => transaction.Execute(new OpenSelectionScenario(), null), way => transaction.Execute(new PrepareSelectionScenario(way), null)),
        WindowElement.Lobby => new(Home, _ => { }),
        WindowElement.Shop => To<ShopModel>(model => model.SelectNews()),
        WindowElement.Achievements => To<AchievementViewModel>(),
        WindowElement.TutroialTask => To<DailyTaskModel>(model => model.Init(TaskType.TutorialTask)),
        WindowElement.DailyTask => To<DailyTaskModel>(model => model.Init(TaskType.DailyTask)),
        _ => throw new ArgumentOutOfRangeException(nameof(element), element, "There is no window for this element"),
    };

    private Destination To<TModel>(Action<TModel>? init = null)
        where TModel : class, IWindowViewModel, new() => new(() => Open(init), way => gui.Prepare(way, init));

    private void Open<TModel>(Action<TModel>? init = null)
        where TModel : class, IWindowViewModel, new() => gui.GetData<TModel>().Show(init);

    private IEnumerator<Wait?> LevelUp()
    {
        yield return Wait.EndOfFrame;

        // The end of a run announces its levels after the stars and the rewards; a dialog now would cover them.
        if (gui.Logic.CurrentPersistentId == typeof(Screens.Explorer.ExplorerModel))
        {
            yield break;
        }

        var oldLevel = context.State.PlayerState.Level.Value;
        context.Commands.PlayerLevelUp();
        // Read once: a level gained later is announced by the flow that gains it.
        var newLevel = context.State.PlayerState.Level.Value;
        for (var level = oldLevel + 1; level <= newLevel; level++)
        {
            yield return NewLevelUserModel.Announce(gui, level);
        }
    }

    private sealed record Destination(Action Open, Action<Button> Prepare);
}
