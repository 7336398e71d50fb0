/*
 * Collects the lobby cut-scene pictures from the logic context and has the downloader cache them.
 * The scenario waits at its single yield until the downloader calls done, so later steps can count
 * on the request having finished.
 */
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Engine.Assets;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Transitions;

namespace Client.Flow;

/// <summary>Caches the pictures of the cut-scenes that play outside stages.</summary>
public sealed class SetLobbyResourcesScenario : BaseYieldScenario
{
    private IEmulateLogicContext _emulate = null!;
    private IResourceService _resources = null!;

    /// <summary>
    /// Has to run before Run, which uses both fields without a null check.
    /// </summary>
    [Inject]
    public void Init(IEmulateLogicContext emulate, IResourceService resources)
    {
        _emulate = emulate;
        _resources = resources;
    }

    protected override IEnumerator<Wait?> Run()
    {
        var pictures = EmulateCutSceneExecutor.FindLobbyPictures(_emulate);
        yield return GuiProgressData.WaitForCallback(done => _resources.Downloader.CacheTempResources<Picture>(pictures, done));
    }
}
