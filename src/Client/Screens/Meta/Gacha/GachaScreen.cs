/*
 * Lets the player browse the available gachas and draw from the selected one. Initialising
 * refreshes the gachas, repairs the selection, then sets up the scroller and the slots from one
 * shared list. From then on the model's Id is the centre: the scroller writes it, and its
 * subscribers refresh the details and the highlight of each slot. Draws go through the model.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>The terrace of wishes: a wheel of the available gachas, and the contents and prices of the selected one.</summary>
public sealed class GachaScreen : BaseWindow<GachaViewModel>
{
    private readonly StaticContainerHandler _gachaContainer = null!;
    private readonly GachaContent _gachaContent = null!;
    private readonly ButtonTooltipCreator _creator = null!;
    private readonly GachaItemView _gachaItem = null!;
    private readonly GachaProgressView _prices = null!;
    private readonly CircleScroller _scroller = null!;

    /// <summary>Everything that belongs to a gacha, and what is shown while none is on offer.</summary>
    private readonly List<SceneObject> _offeredParts = [];
    private readonly List<SceneObject> _emptyParts = [];
    private IGachaModel _gachaModel = null!;
    private ViewDataHandler _handler = null!;
    private IGachaViewModel _model = null!;

    [Inject]
    public void Init(IGachaModel gachaModel, ViewDataHandler handler)
    {
        _gachaModel = gachaModel;
        _handler = handler;
    }

    public void UpdateGachaItem(int gachaId)
    {
        // Id 0 means that nothing is on offer, so the two groups of parts are switched in opposite
        // directions.
        _offeredParts.ForEach(part => part.SetActive(gachaId != 0));
        _emptyParts.ForEach(part => part.SetActive(gachaId == 0));
        if (gachaId == 0)
        {
            return;
        }

        _gachaContent.SetData(gachaId);
        // Reads the static data that the content view has loaded one line earlier, so the order
        // matters.
        Context.Open?.SetResource(_gachaContent.Static.Resources);
        _creator.InitWithContainer(content => content.GetItemComponent<GachaItemView>().SetData(gachaId));
        _gachaItem.SetData(gachaId);
        _prices.SetData(gachaId, _model.Drop);
    }

    protected override void OnIniting(GachaViewModel model)
    {
        _model = model;
        // A gacha may have opened or closed while another window covered this one.
        _gachaModel.RefreshAll();
        var items = _gachaModel.AvailableItems.ToList();
        // The earlier selection is kept while it is still available. Otherwise the first gacha is
        // taken, or 0 if the list is empty.
        if (!items.Contains(model.Id.Value))
        {
            model.SetSelect(items.FirstOrDefault());
        }

        // In an empty list IndexOf gives -1, which is raised to 0 as the start index.
        _scroller.Init(items.Count, Math.Max(0, items.IndexOf(model.Id.Value)), index =>
        {
            _handler.PlaySound("tab");
            model.SetSelect(items[index]);
        });
        // The last argument handles slots for which there is no gacha.
        _gachaContainer.SetData(items, (gachaId, slot) => FillSlot(gachaId, items.IndexOf(gachaId), slot), slot => StateOf(slot).SetState("Empty"));
        // Subscribed only after the selection has been repaired, so the details are not built for
        // a gacha that has closed.
        Disposable.Add(model.Id.Subscribe(UpdateGachaItem));
    }

    private static StateTransitionContainer StateOf(IInitItemView slot) => slot.GetItemComponent<StateTransitionContainer>();

    private void FillSlot(int gachaId, int index, IInitItemView slot)
    {
        slot.GetItemComponent<GachaItemView>().SetData(gachaId);
        slot.GetItemComponent<ButtonsContainer>().Init(() => TurnTowards(index));
        StateOf(slot).SetState("Item");
        // Every filled slot has its own subscription and compares the selected id with its own;
        // Disposable holds them all.
        Disposable.Add(_model.Id.Subscribe(selected => StateOf(slot).SetState(selected == gachaId ? "Select" : "NoSelect")));
    }

    private void TurnTowards(int index)
    {
        // Makes one step towards the tapped slot, however far away it is: from index 1, a tap on 3
        // steps forward and a tap on 0 steps back. The selection is not set here but in the
        // callback given to the scroller.
        if (index != _scroller.CurrentIndex)
        {
            _scroller.Step(isForward: index > _scroller.CurrentIndex);
        }
    }
}
