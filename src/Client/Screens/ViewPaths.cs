/*
 * Ties each window's model type to the template path of its view, so that the window system can
 * look a window up by its model. The table is fixed at construction, and Ids is derived from its
 * keys, so a new window needs a row in Paths and nothing else here. RootWindow and CheatWindow
 * name two of the same models, whose rows must stay for them to be opened.
 */
using Client.DevTools;
using Client.Framework.Windows;
using Client.Screens.Explorer;
using Client.Screens.Meta;
using Client.Screens.Units;
using Client.Story;

namespace Client.Screens;

/// <summary>Every window of the game with the path of its template. A model without a row here cannot be opened.</summary>
public sealed class ViewPaths : IViewPaths
{
    /// <summary>
    /// Paths is already filled here, because property initialisers run before the constructor's
    /// body. Each model type becomes its own id: typeof(ShopModel) maps to typeof(ShopModel).
    /// </summary>
    public ViewPaths() => Ids = Paths.Keys.ToDictionary(model => model);

    /// <summary>
    /// Keys are the concrete model classes, even where a screen is written against an interface:
    /// the pier's window takes an ITransportModel but is listed under TransportModel. A second row
    /// for the same type would silently replace the first, as index initialisers overwrite instead
    /// of throwing.
    /// </summary>
    public IReadOnlyDictionary<Type, string> Paths { get; } = new Dictionary<Type, string>
    {
        [typeof(LoadingModel)] = "Gui/Screens/LoadingScreen",
        [typeof(LoadingExploreModel)] = "Gui/Screens/LoadingExploreScreen",
        [typeof(LobbyModel)] = "Gui/Screens/Lobby/LobbyScreen",
        [typeof(CutSceneModel)] = "Gui/Screens/Tutorial/CutSceneScreen",
        [typeof(ShopModel)] = "Gui/Screens/Shop/ShopScreen",
        [typeof(ShopResultModel)] = "Gui/Screens/Shop/ShopResultScreen",
        [typeof(MapModel)] = "Gui/Screens/Map/MapScreen",
        [typeof(SelectionZoneModel)] = "Gui/Screens/Map/ZoneScreen",
        [typeof(TransportModel)] = "Gui/Screens/Map/TransportScreen",
        [typeof(GachaViewModel)] = "Gui/Screens/Gacha/GachaScreen",
        [typeof(GachaResultModel)] = "Gui/Screens/Gacha/GachaResultScreen",
        [typeof(AchievementViewModel)] = "Gui/Screens/Tasks/AchievementScreen",
        [typeof(DailyTaskModel)] = "Gui/Screens/Tasks/DailyTaskScreen",
        [typeof(ExplorerEndModel)] = "Gui/Screens/Explorer/ExplorerEndScreen",
        [typeof(ExplorerResultModel)] = "Gui/Screens/Explorer/ExplorerResultScreen",
        [typeof(ExplorerModel)] = "Gui/Screens/Explorer/ExplorerScreen",
        [typeof(ActivationsModel)] = "Gui/Screens/Explorer/ActivationsScreen",
        [typeof(UnitsManagmentModel)] = "Gui/Screens/Units/UnitsManagmentScreen",
        [typeof(UnitInfoFamiliarModel)] = "Gui/Screens/Units/UnitInfoFamiliarScreen",
        [typeof(UnitInfoHistoryModel)] = "Gui/Screens/Units/UnitInfoHistoryScreen",
        [typeof(UnitInfoStatsModel)] = "Gui/Screens/Units/UnitInfoStatsScreen",
        [typeof(UnitInfoShowModel)] = "Gui/Screens/Units/UnitInfoShowScreen",
        [typeof(UnitUpgradeEquipmentModel)] = "Gui/Screens/Units/UnitUpgradeEquipmentScreen",
        [typeof(UnitUpgradeLevelModel)] = "Gui/Screens/Units/UnitUpgradeLevelScreen",
        [typeof(UnitUpgradeStarsModel)] = "Gui/Screens/Units/UnitUpgradeStarsScreen",
        [typeof(UnitUpgradeAbilityModel)] = "Gui/Screens/Units/UnitUpgradeAbilityScreen",
        [typeof(UnitUpgradePerkModel)] = "Gui/Screens/Units/UnitUpgradePerkScreen",
        [typeof(UnitWorldModel)] = "Gui/Screens/Units/UnitWorldScreen",
        [typeof(UnitsListModel)] = "Gui/Screens/Units/UnitsListScreen",
        [typeof(UnitMissionsModel)] = "Gui/Screens/Units/UnitMissionsScreen",
        [typeof(InfoMoneyModel)] = "Gui/Dialogs/InfoMoneyDialog",
        [typeof(InfoUnitModel)] = "Gui/Dialogs/InfoUnitDialog",
        [typeof(InfoInventoryModel)] = "Gui/Dialogs/InfoInventoryDialog",
        [typeof(LockedElementModel)] = "Gui/Dialogs/LockedElementDialog",
        [typeof(SettingsModel)] = "Gui/Dialogs/SettingsDialog",
        [typeof(AbilityDialogModel)] = "Gui/Dialogs/AbilityDialog",
        [typeof(OldInfoModel)] = "Gui/Dialogs/OldInfoDialog",
        [typeof(ErrorDialogModel)] = "Gui/Dialogs/ErrorDialog",
        [typeof(UniversalDialogModel)] = "Gui/Dialogs/UniversalDialog",
        [typeof(BattleEndModel)] = "Gui/Dialogs/BattleEndDialog",
        [typeof(NewUnitDialogModel)] = "Gui/Dialogs/NewUnitDialog",
        [typeof(NewLevelUserModel)] = "Gui/Dialogs/NewLevelUserDialog",
        [typeof(OfferDialogModel)] = "Gui/Dialogs/OfferDialog",
        [typeof(AutowinModel)] = "Gui/Dialogs/AutowinDialog",
        [typeof(RateAppModel)] = "Gui/Dialogs/RateAppDialog",
        [typeof(LoginModel)] = "Cheats/LoginScreen",
        [typeof(CheatViewModel)] = "Cheats/CheatScreen",
        [typeof(DebugMessageModel)] = "Cheats/MessageScreen",
    };

    /// <summary>
    /// Has exactly the keys of Paths, so a type that is missing there is missing here too.
    /// </summary>
    public IReadOnlyDictionary<Type, Type> Ids { get; }

    /// <summary>
    /// Must be a key of Paths, like each type that is to be opened; removing or renaming the
    /// lobby's model means changing this as well.
    /// </summary>
    public Type RootWindow => typeof(LobbyModel);

    /// <summary>
    /// Refers to a row under the Cheats paths, so that row and this property have to change
    /// together.
    /// </summary>
    public Type CheatWindow => typeof(CheatViewModel);
}
