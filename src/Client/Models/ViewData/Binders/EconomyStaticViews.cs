/*
 * Binds design records to the title, description and icon of a StaticView, with one view class for
 * each kind of record. SetData keeps the record in a public property, null until then, and passes
 * its texts and picture id to the inherited Show. Assigning the property alone does not redraw
 * anything. Some views also switch a state container or a background, and skip that step when the
 * field is null.
 */
using Client.Framework.Resources;
using Client.Framework.Windows.States;
using Engine.Canvas;
using RiziVuder.Logic.Static;

namespace Client.Models;

public sealed class MoneyStaticView : StaticView
{
    public IMoney Data { get; set; } = null!;

    public void SetData(IMoney money)
    {
        Data = money;
        Show(money.Title, money.Description, money.IconId);
    }
}

public sealed class InventoryStaticView : StaticView
{
    private readonly Image? _background = null;

    public IInventory Static { get; set; } = null!;

    public void SetData(IInventory item)
    {
        Static = item;
        Show(item.Title, item.Description, item.IconOrvanId);
        var hasBackground = !string.IsNullOrEmpty(item.BackOrvanId);
        // Switched off as well as on, so a view that is reused for an item without a background
        // does not keep the previous one.
        _background?.IsEnabled = hasBackground;
        if (hasBackground)
        {
            // Reached only with a non-empty id, since this overload reports a missing picture by
            // default.
            ItemViewUtility.SetValue(_background, item.BackOrvanId, ResourceType.Default);
        }
    }
}

public sealed class GoodStaticView : StaticView
{
    private readonly StateTransitionContainer? _state = null;
    private readonly bool _needIcon = true;

    public IGood StaticData { get; set; } = null!;

    public void SetData(IGood good)
    {
        StaticData = good;
        Show(good.Title, good.Description, good.OrvanId, _needIcon);
        _state?.SetState(good.GoodType);
    }
}

public sealed class GoodGroupStaticView : StaticView
{
    public IGoodGroup StaticData { get; set; } = null!;

    public void SetData(IGoodGroup group)
    {
        StaticData = group;
        // Groups pass no description, so Show gets null for it.
        Show(group.Title, null, group.OrvanId);
    }
}

public sealed class OfferStaticView : StaticView
{
    private readonly StateTransitionContainer? _commonState = null;

    public IOffer StaticData { get; set; } = null!;

    public void SetData(IOffer offer)
    {
        StaticData = offer;
        Show(offer.Title, offer.Description, offer.OrvanId);
        // The two names must match states of the container; rename them in both places.
        _commonState?.SetState(offer.IsCommon ? "IsCommonEnable" : "IsCommonDisable");
    }
}

public sealed class GachaStaticView : StaticView
{
    public IGacha StaticData { get; set; } = null!;

    public void SetData(IGacha gacha)
    {
        StaticData = gacha;
        Show(gacha.Title, gacha.Description, gacha.OrvanId);
    }
}

public sealed class AchievementStaticView : StaticView
{
    private readonly StateTransitionContainer? _state = null;
    /// <summary>
    /// Handed to Show as its last argument: false here, true in GoodStaticView, and left to Show's
    /// default in the other views.
    /// </summary>
    private readonly bool _needIcon = false;

    public ITask Static { get; set; } = null!;

    public void SetData(ITask task)
    {
        Static = task;
        Show(task.Title, task.Description, task.OrvanId, _needIcon);
        _state?.SetState(task.Type);
    }
}
