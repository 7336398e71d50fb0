using Client.Framework.Resources;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Opens the downloaded bundles, or downloads the missing ones in the background once the player has left a first stage.</summary>
public sealed class CacheResourcesTask : RoutineTask, IDependedCondtionContext<InitLogicTask>, IDependedCondtionContext<InitResourceServiceTask>
{
    /// <summary>Set when the player first leaves a stage.</summary>
    public const string HasLeftStageKey = "MaybeLoad";

    private ResourceService _resources = null!;
    private IClientLogicContext _context = null!;
    private IEmulateLogicContext _emulate = null!;

    public override float Weight => 10;

    public void SetContext(InitLogicTask task)
    {
        _context = task.Context;
        _emulate = task.EmulateContext;
    }

    public void SetContext(InitResourceServiceTask task) => _resources = task.ResourceService;

    protected override IEnumerator<Wait?> Steps()
    {
        _resources.CreateLogic(_context, _emulate);
        ElementsManager.AddDisposebleObject(_resources.Downloader, 0);
        if (!_resources.NeedViewDownload.Value)
        {
            // Even before a first stage was left: nothing else opens bundles that are already complete.
            // A damaged bundle is fetched again, perhaps from a slow server.
            yield return WaitWithoutTimeout(_resources.CacheBundles(needed: true, SetProgress));
        }
        else if (Loop.Preferences.Has(HasLeftStageKey))
        {
            // The download continues in the background during play.
            _resources.DownloadAll(needed: false);
        }
    }
}
