/*
 * Shows one perk and redraws it whenever the perk's stars change for the unit. SetData binds the
 * static parts and subscribes; Show then works out the state, stars, charges and tooltip together.
 * Optional parts that a layout leaves out are skipped.
 */
using Base;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Objects;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Screens.Units;

/// <summary>One perk of one unit: its picture, stars, charges and badge.</summary>
public sealed class PerkItemView : BaseElement
{
    private readonly PerkStaticView _perkView = new();
    private readonly LogicTextComponent? _countCharges = null;
    private readonly StarsComponent? _currentStars = null;
    private readonly ButtonTooltipCreator? _button = null;
    private readonly StateTransitionContainer? _state = null;
    private readonly ViewInitNotification? _counter = null;

    /// <summary>Shown until the unit has joined.</summary>
    private readonly List<SceneObject> _introduction = [];

    public enum State
    {
        Normal = 0,
        Disable = 1,
        OnlyActive = 2,
    }

    /// <summary>
    /// Null until SetData has run, and set there before the subscription, because Show reads it.
    /// </summary>
    public IPerk Item { get; private set; } = null!;

    public void SetData(int unitId, int perkId)
    {
        // Ends the subscription to the perk shown before, so the same item can be filled again.
        Dispose();
        var unit = Handler.UnitsModel.Get(unitId).Data!;
        Item = Handler.GetPerk(perkId);
        _perkView.SetData(Item);
        DisposableList.Add(unit.GetPerkStarsProperty(perkId).Subscribe(stars => Show(unit, perkId, stars)));
        _counter?.Init(nameof(CounterNodeId.Unit), $"{unitId}", nameof(CounterNodeId.Perk), $"{perkId}");
    }

    private void Show(IUnitDataClient unit, int perkId, int? stars)
    {
        // OnlyActive is tested first, so such a perk never reaches the unit check and cannot
        // appear as Disable.
        var state = Item.OnlyActive ? State.OnlyActive : Handler.Logic.CheckUnit(Item.Actable, unit.Id) ? State.Normal : State.Disable;
        // Null stars mean that there is no star value for this perk, which is not the same as 0:
        // at level 3, 0 stars still give charges to show, while null hides the count.
        var hasCharges = stars != null && unit.Level.Value > 0;
        // During a run, a perk without an entry in PerkCharges counts as 0.
        var charges = hasCharges ? ChargesOf(unit, perkId) : 0;
        _state?.SetState(state);
        _introduction.ForEach(part => part.SetActive(unit.Stars.Value == 0));
        _currentStars?.SetData(Item.Rarities.HighestStars(), stars ?? 0, StarsComponent.State.Brown);
        _countCharges?.Object.SetActive(state != State.OnlyActive && hasCharges);
        _countCharges?.SetArgs(charges);
        _button?.SetData<PerkTooltip, PerkTooltip.Data>(new(perkId, charges));
    }

    // The state holds charges only during a run; outside it they are what the next run starts with.
    private int ChargesOf(IUnitDataClient unit, int perkId) =>
        Handler.Explorer.IsRun.Value ? unit.PerkCharges.GetValueOrDefault(perkId) : Handler.Units.CalculatePerkCharges(unit.Id, perkId);
}
