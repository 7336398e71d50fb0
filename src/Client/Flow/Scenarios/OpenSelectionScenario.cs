/*
 * Works out which zone to show, then opens its stage selection, with a download in between if the
 * art is missing. Run picks the route: Open directly, or DownloadAndOpen, which shows the loading
 * window and calls Open unless the player leaves first. NeedsDownload is shared with
 * PrepareSelectionScenario, so both agree on when a zone can be shown.
 */
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Models;
using Client.Screens.Meta;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using Systems.Transitions;

namespace Client.Flow;

/// <summary>Opens the stage selection of a zone, after downloading the zone's art if it is missing.</summary>
/// <param name="zoneId">The story's zone by default.</param>
/// <param name="stageId">The stage to select; its zone replaces <paramref name="zoneId"/>.</param>
public sealed class OpenSelectionScenario(int? zoneId = null, int? stageId = null) : BaseYieldScenario
{
    private IGuiService _gui = null!;
    private IResourceService _resources = null!;
    private IClientLogicContext _context = null!;
    private IStagesModel _stages = null!;

    [Inject]
    public void Init(IGuiService gui, IResourceService resources, IClientLogicContext context, IStagesModel stages)
    {
        _gui = gui;
        _resources = resources;
        _context = context;
        _stages = stages;
    }

    /// <summary>Whether the zone's art has not been downloaded yet.</summary>
    internal static bool NeedsDownload(IResourceService resources, IStagesModel stages, int zone) => !IsPackaged(stages, zone) && resources.NeedViewDownload.Value;

    protected override IEnumerator<Wait?> Run()
    {
        // The stage wins over the zone: with stage 12 of zone 3 and a zone id of 5, zone 3 is
        // opened. With neither, it is the story's current zone.
        var zone = stageId is { } stage ? _stages.GetStage(stage).Static.ZoneId : zoneId ?? _stages.CurrentZoneId;
        if (NeedsDownload(_resources, _stages, zone))
        {
            yield return Wait.For(DownloadAndOpen(zone));
            yield break;
        }

        // Reached only when nothing has to be downloaded first. The tutorial's zone never needs a
        // download, so no command is sent for it.
        if (!IsPackaged(_stages, zone) && _resources.IsSendSession)
        {
            _context.Commands.SetSession(LogSessionType.ForceLoadResource);
        }

        yield return Wait.For(Open(zone));
    }

    /// <summary>
    /// Such a zone counts as present even while NeedViewDownload is true, so the tutorial can open
    /// before the download.
    /// </summary>
    private static bool IsPackaged(IStagesModel stages, int zone) => stages.GetZone(zone).Static.OrvanId == HardCodeIds.TutorialZone;

    private IEnumerator<Wait?> DownloadAndOpen(int zone)
    {
        _context.Commands.SetSession(LogSessionType.NeedLoadResource);
        var loading = _gui.GetData<LoadingModel>();
        var hasLeft = false;
        yield return Wait.For(loading.ShowAsync(model => model.SetDownload(_resources, null, () => hasLeft = true), skipLogic: false));
        // The hall replaces the map behind the loading window, so a player who leaves the download
        // doesn't return to the map.
        if (_gui.Logic.CurrentPersistentId == typeof(MapModel))
        {
            yield return ShowLobby();
        }

        // Ends on whichever comes first, the art or the player's leaving. If both have happened,
        // leaving wins: the zone isn't opened and no completion is sent.
        yield return Wait.Until(() => hasLeft || !_resources.NeedViewDownload.Value);
        if (!hasLeft)
        {
            _context.Commands.SetSession(LogSessionType.CompleteLoadResource);
            yield return Wait.For(Open(zone));
        }

        // Hidden last, so that the loading window covers the opening of the selection.
        yield return Wait.For(loading.HideAcync());
    }

    /// <summary>
    /// If the selection is already the persistent window, the hall is shown in between, so that the
    /// selection is opened anew and not on top of itself. The zone is set before the stage, which
    /// belongs to it because Run took the zone from that stage.
    /// </summary>
    private IEnumerator<Wait?> Open(int zone)
    {
        if (_gui.Logic.CurrentPersistentId == typeof(SelectionZoneModel))
        {
            yield return ShowLobby();
        }

        var window = _gui.GetData<SelectionZoneModel>();
        window.Model.Init(zone);
        if (stageId is { } stage)
        {
            window.Model.SetStage(stage);
        }

        yield return Wait.For(window.ShowAsync(null, skipLogic: false));
    }

    /// <summary>
    /// Skipping the logic keeps the hall's script from running, as the hall is only a step on the
    /// way here.
    /// </summary>
    private Wait ShowLobby() => Wait.For(_gui.GetData<LobbyModel>().ShowAsync(null, skipLogic: true));
}
