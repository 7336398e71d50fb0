/*
 * Requests art ahead of its use and keeps these requests in step with the player's state.
 * CacheInitBundles first lets the facade register the bundles and then, if asked, requests
 * pictures for units, gacha and lobby scenes without waiting for them to arrive. Subscriptions to
 * the unit collection and to the units' positions continue this work until Dispose. Names
 * requested for the lobby are remembered and left out of temporary caching.
 */
using Base;
using Client.Flow;
using Client.Framework.App;
using Engine.Assets;
using Engine.Loop;
using Engine.Templates;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using Systems.Common;
using Systems.Resource.Core.Client;

namespace Client.Framework.Resources;

/// <summary>Decides what to preload: the art of the player's units, of wishes and of the hall.</summary>
public sealed class ResourceLogic(GameLoop loop, ResourceFacade facade, IClientLogicContext context, IEmulateLogicContext emulate)
    : IDisposable
{
    /// <summary>
    /// The content of these bundles is loaded as they are registered; the others are only
    /// registered.
    /// </summary>
    private static readonly HashSet<string> NeedCachedBundles =
        ["abilities", "initiative", "ioportraits", "stages", "portraits", "storages", "zonecontents"];

    private readonly DisposableList _disposable = [];
    /// <summary>
    /// Empty until CacheLobbyCutScenes has run. Temporary caching skips these names, since
    /// ClearTempResources would otherwise request the unloading of pictures that are meant to stay.
    /// </summary>
    private IReadOnlySet<string> _cutScenes = new HashSet<string>();

    /// <param name="needed">Also loads the art of what the player has.</param>
    public IEnumerator<Wait?> CacheInitBundles(bool needed, Action<float>? progressCallback)
    {
        yield return Wait.For(facade.CacheBundles(NeedCachedBundles, progress => progressCallback?.Invoke(progress)));
        if (needed)
        {
            // Must follow the registration above, because Load throws for a name that neither a
            // provider nor the packaged assets know.
            CacheUnits();
            CacheGacha();
            CacheLobbyCutScenes();
        }
    }

    /// <summary>Keeps resources in memory until <see cref="ClearTempResources"/>.</summary>
    public void CacheTempResources<T>(IEnumerable<string> names, Action callback)
        where T : class
    {
        var wanted = names.Where(name => !_cutScenes.Contains(name)).ToList();
        LogUtility.Trace("Cache Temp Resources = " + string.Join(", ", wanted), LogSystemType.SystemResources);
        loop.Start(facade.CacheTempResources<T>(wanted, errors =>
        {
            foreach (var error in errors)
            {
                // Missing names are only reported; the callback below runs all the same.
                ErrorUtility.Error(error.Message, LogSystemType.Default);
            }

            callback();
        }));
    }

    public void ClearTempResources()
    {
        LogUtility.Trace("ClearTempResources", LogSystemType.SystemResources);
        facade.ClearTempResources();
    }

    public void Dispose() => _disposable.Dispose();

    private void CacheUnits()
    {
        // A second pass must not subscribe to every unit twice.
        _disposable.Dispose();
        var units = context.State.UnitsState.Units;
        // Covers units that join later, while the loop below covers those already present. Other
        // kinds of change are ignored.
        _disposable.Add(units.Changes.Subscribe(change =>
        {
            if (change.Kind == CollectionChangeKind.Add)
            {
                AddUnit(change.Value);
            }
        }));
        foreach (var unit in units)
        {
            AddUnit(unit);
        }
    }

    private void AddUnit(IUnitDataClient unit)
    {
        // The start-up has reported it.
        if (!context.Static.UnitsStatic.Units.TryGetValue(unit.Id, out var data))
        {
            return;
        }

        Load(data.OrvanId!);
        if (data.HasFamiliar)
        {
            Load(ResourceUtility.BuildId(data.OrvanId, ResourceType.Familiar));
            Load(ResourceUtility.BuildId(data.OrvanId, ResourceType.FamiliarSiluet));
        }

        var figure = ResourceUtility.BuildId(data.OrvanId, ResourceType.Sprite);
        // The template is requested at position 1 or above and unloaded at 0 or below. The
        // provider is looked up at each change, and nothing happens if none knows the figure.
        _disposable.Add(unit.ExplorerPosition.Subscribe(position =>
        {
            var provider = facade.Providers.GetProvider<Template>(figure);
            if (position < 1)
            {
                provider?.UnloadResource(figure);
            }
            else
            {
                provider?.LoadResource(figure, true, _ => { });
            }
        }));
    }

    private void CacheGacha()
    {
        foreach (var gacha in context.Static.InventoryStatic.GachaItems.Values)
        {
            LoadUnit(gacha.BonusUnitId);
            foreach (var item in gacha.Items.Values.Where(item => item.IsPromo))
            {
                LoadUnit(item.UnitId);
            }
        }
    }

    private void LoadUnit(int id)
    {
        // Ids below 1 are skipped before the table is read, and a unit without an OrvanId requests
        // nothing. Unlike Load, this ignores a picture that no provider knows.
        if (id >= 1 && context.Static.UnitsStatic.Units[id].OrvanId is { } name)
        {
            facade.Providers.GetProvider<Picture>(name)?.LoadResource(name, true, _ => { });
        }
    }

    private void CacheLobbyCutScenes()
    {
        _cutScenes = EmulateCutSceneExecutor.FindLobbyPictures(emulate);
        foreach (var picture in _cutScenes)
        {
            Load(picture);
        }
    }

    private void Load(string sprite) => facade.LoadResource<Picture>(sprite, _ => { }, cached: true);
}
