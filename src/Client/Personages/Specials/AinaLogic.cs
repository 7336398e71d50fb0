using Client.Battle;
using Client.Scenes;
using Engine.Graphics;

namespace Client.Personages;

/// <summary>A unit whose familiar is sorted apart from her, and leaves and returns on the events of her clips.</summary>
public sealed class AinaLogic : AbstractUnit
{
    public override void Initialize(object data, int mode)
    {
        modules.Register<IViewModule, AinaViewModule>();
        modules.Register<IAbilityModule, AinaAbilityModule>();
        base.Initialize(data, mode);
    }
}

/// <summary>Her sorting group is on the view instead of the root, so the familiar has to be told its place.</summary>
public sealed class AinaViewModule : UnitViewModule
{
    public AinaViewModule(ModuleContainer container)
        : base(container) => sortingGroup = viewTransform.Object.Get<SortingGroup>()!;

    public override int SortingLayer
    {
        set
        {
            base.SortingLayer = value;
            modules.Get<IFamiliarModule>()?.UpdateSortingLayer(value);
        }
    }

    public override int SortingOrder
    {
        set
        {
            base.SortingOrder = value;
            modules.Get<IFamiliarModule>()?.UpdateSortingOrder(value);
        }
    }
}

public sealed class AinaAbilityModule(IAblilityBattleData[] abilities, CoroutineTaskManager taskManager, ModuleContainer container)
    : UnitAbilityModule(abilities, taskManager, container)
{
    private const string DisableFamiliarEvent = "DisableFamiliar";
    private const string EnableFamiliarEvent = "EnableFamiliar";
    private const string UltimateId = "abl_Aina_ulta";

    protected override void AbilityEventHandler(string id, string eventName)
    {
        var familiar = modules.Get<IFamiliarModule>();
        if (eventName == DisableFamiliarEvent)
        {
            familiar?.Enable(false);
        }
        else if (eventName == EnableFamiliarEvent)
        {
            familiar?.Enable(true);
            familiar?.Show(true);
        }
        else if (id == UltimateId)
        {
            // "StartMove" too: the ultimate moves neither her nor the camera.
            PlayEffect(eventName);
        }
        else
        {
            base.AbilityEventHandler(id, eventName);
        }
    }
}
