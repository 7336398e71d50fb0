/*
 * Connects a fixed set of slot buttons to the transport model. Init subscribes each slot to the
 * selected id and to its own unit, and sends clicks back through SetSlot; the model's answer then
 * recolours the buttons. The subscriptions end when the view is destroyed.
 */
using Base;
using Client.Framework.Widgets;
using Client.Screens.Units;
using Engine.Assets;
using Engine.Canvas;
using SkiaSharp;
using Systems.Common;

namespace Client.DevTools;

/// <summary>A bare view of the team's slots: one button for each, red when it is selected.</summary>
public sealed class DebugTransportView : BaseElement
{
    private readonly TransportButton[] _button = [];
    private readonly DisposableList _subscriptions = [];

    /// <summary>
    /// Call it once per view: a second call would add another set of subscriptions and click
    /// handlers.
    /// </summary>
    public void Init(ITransportAPI model)
    {
        foreach (var slot in _button)
        {
            // With slots 1 and 2 and selected id 2, the second turns red and the first white.
            _subscriptions.Add(model.SelectId.Subscribe(id => slot.Button.Object.Get<Image>()!.Color = id == slot.Id ? SKColors.Red : SKColors.White));
            _subscriptions.Add(model.GetUnitSlot(slot.Id).Subscribe(
                unit => slot.Icon.Picture = unit == null ? null : model.Resource.GetSync<Picture>(unit.StaticData.OrvanId)));
            slot.Button.Click.Add(() => model.SetSlot(slot.Id));
        }
    }

    protected override void OnDestroyed() => _subscriptions.Dispose();

    public sealed class TransportButton
    {
        public int Id { get; init; }

        public Button Button { get; init; } = null!;

        public Image Icon { get; init; } = null!;
    }
}
