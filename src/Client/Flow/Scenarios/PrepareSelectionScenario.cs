using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Models;
using Client.Screens.Meta;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using Systems.Transitions;

namespace Client.Flow;

/// <summary>Prepares the stage selection of a zone, unless its art is still to be downloaded.</summary>
/// <param name="way">The control that opens it.</param>
/// <param name="zoneId">The story's zone by default.</param>
public sealed class PrepareSelectionScenario(IReachable way, int? zoneId = null) : BaseCallbackScenario
{
    private IGuiService _gui = null!;
    private IResourceService _resources = null!;
    private IStagesModel _stages = null!;
    private GameLoop _loop = null!;

    [Inject]
    public void Init(IGuiService gui, IResourceService resources, IStagesModel stages, GameLoop loop)
    {
        _gui = gui;
        _resources = resources;
        _stages = stages;
        _loop = loop;
    }

    protected override void Run(Action done)
    {
        // Not at once: at the end of a run the story is between two stages.
        _loop.Idle.Add(() => [PrepareZone]);
        done();
    }

    private void PrepareZone()
    {
        // The player may have left the hall before the first quiet moment.
        if (way is Component { IsDestroyed: true })
        {
            return;
        }

        var zone = zoneId ?? _stages.CurrentZoneId;
        if (!OpenSelectionScenario.NeedsDownload(_resources, _stages, zone))
        {
            _gui.Prepare<SelectionZoneModel>(way, model => model.Init(zone));
        }
    }
}
