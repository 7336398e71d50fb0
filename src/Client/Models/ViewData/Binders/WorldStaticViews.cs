/*
 * Copies design records of worlds, zones, stages, rooms, interactive objects and activations into
 * widgets. All but the activation view derive from StaticView: their SetData sends title,
 * description and art id through Show, and the zone and stage views then fill further widgets. The
 * activation view has a computed count instead of a title, and needs a formula calculator for it.
 * Where a view keeps its record in Value, that property is null until SetData has run.
 */
using Client.Framework.Resources;
using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using Systems.ViewElements;

namespace Client.Models;

public sealed class WorldStaticView : StaticView
{
    public IWorld Value { get; set; } = null!;

    public void SetData(IWorld world)
    {
        Value = world;
        Show(world.Title, world.Description, world.OrvanId);
    }
}

public sealed class ZoneStaticView : StaticView
{
    private readonly BaseLocaleElement? _titleFull = null;
    private readonly SceneObject? _portal = null;

    public IZone Value { get; set; } = null!;

    public void SetData(IZone zone)
    {
        Value = zone;
        Show(zone.Title, zone.Description, zone.OrvanId);
        ItemViewUtility.SetValue(_titleFull, zone.TitleFull);
        // The zone's portal value drives a whole scene object and not a text.
        ItemViewUtility.SetValue(_portal, zone.Portal);
    }
}

public sealed class StageStaticView : StaticView
{
    private readonly BaseLocaleElement? _plotPhrase = null;
    private readonly BaseLocaleElement? _goal = null;
    private readonly BaseLocaleElement? _star1 = null;
    private readonly BaseLocaleElement? _star2 = null;
    private readonly BaseLocaleElement? _star3 = null;
    private readonly BaseLocaleElement? _specialTitle = null;
    private readonly BaseLocaleElement? _specialDescription = null;
    private readonly Image? _specialIcon = null;
    private readonly ResourceType _specialIconType = ResourceType.SpecialIcon;
    /// <summary>
    /// Passed on with the special icon in the same place where Show passes needIcon for the main
    /// icon.
    /// </summary>
    private readonly bool _needSpecialIcon = true;

    public IStage Value { get; set; } = null!;

    public void SetData(IStage stage)
    {
        Value = stage;
        Show(stage.Title, stage.Description, stage.OrvanId);
        ItemViewUtility.SetValue(_plotPhrase, stage.PlotPhrase);
        ItemViewUtility.SetValue(_goal, stage.GoalDescription);
        ItemViewUtility.SetValue(_star1, stage.Star1Description);
        ItemViewUtility.SetValue(_star2, stage.Star2Description);
        ItemViewUtility.SetValue(_star3, stage.Star3Description);
        ItemViewUtility.SetValue(_specialTitle, stage.SpecTitle);
        ItemViewUtility.SetValue(_specialDescription, stage.SpecDiscription);
        // The special icon has no art id of its own: it reuses the stage's id, and
        // _specialIconType separates it from the main icon.
        ItemViewUtility.SetValue(_specialIcon, stage.OrvanId, _specialIconType, _needSpecialIcon);
    }
}

public sealed class RoomStaticView : StaticView
{
    public IRoom Value { get; set; } = null!;

    public void SetData(IRoom room)
    {
        Value = room;
        Show(room.Title, room.Description, room.OrvanId);
    }
}

public sealed class InteractiveStaticView : StaticView
{
    /// <summary>
    /// Keeps no reference to the record, so a caller that needs it later must hold it itself.
    /// </summary>
    public void SetData(IInteractiveObject interactive) => Show(interactive.Title, interactive.Description, interactive.OrvanId);
}

public sealed class ActivationDescriptionView
{
    private readonly BaseLocaleElement? _count = null;
    private readonly BaseLocaleElement? _description = null;
    private readonly SceneObject? _unknownItem = null;

    /// <summary>How many of the item the activation names.</summary>
    public float Value { get; private set; }

    public void SetData(IActivationDescription description, IFormulaLogic formulas)
    {
        // The count is a formula, evaluated once per call; if the state behind it changes, call
        // SetData again. The cast to float keeps whole numbers exact only up to 16,777,216, so
        // 16,777,217 would become 16,777,216.
        Value = (float)formulas.Calculate(description.ItemCount);
        ItemViewUtility.SetValue(_count, Value);
        ItemViewUtility.SetValue(_description, description.Description);
        ItemViewUtility.SetValue(_unknownItem, description.UnknownItem);
    }
}
