/*
 * Fills one card of the collection with a unit's static data, stars, equipment and shards. SetData
 * first releases what the card showed before, then reads the unit's model and hands its parts to
 * the smaller views. ShowShards comes near the end and picks the card's state and the length of
 * its bar. OnCreated has to run before that, because the bar is drawn as a share of the width
 * measured there.
 */
using Base;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Client.Story;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Units;

/// <summary>One unit in the collection.</summary>
public sealed class UnitsListItemView : BaseElement, IContext
{
    private readonly UnitStaticView _unit = new();
    private readonly WorldStaticView _world = new();
    private readonly UnitClassStaticView _unitClass = new();
    private readonly UnitStateView _unitState = new();
    private readonly RarityStaticView _rarity = new();
    private readonly UnitEquipmentInfoView _unitEquipmentSlots = null!;
    private readonly UnitFigure _figure = null!;
    private readonly CanvasGroup _itemGroup = null!;
    private readonly Button _infoBtn = null!;
    private readonly SceneObject? _familiarGroup = null;

    /// <summary>Shown while the unit has the shards for its next star.</summary>
    private readonly SceneObject _upgrageGroup = null!;
    private readonly SceneObject _noUpgrageGroup = null!;
    private readonly SceneObject _noRarityBorder = null!;

    /// <summary>The fill of the shards bar; its parent is the whole bar.</summary>
    private readonly RectTransform _shardsProgress = null!;
    private readonly LogicTextComponent _shardsValue = null!;

    /// <summary>"Away", "Growing", "Ready" or "Complete".</summary>
    private readonly StateTransitionContainer _state = null!;

    private readonly ObservableValue<int> _id = new(0);
    /// <summary>
    /// Measured once at creation, because ShowShards overwrites the size of the fill and could not
    /// get the full width back from it.
    /// </summary>
    private float _fullBarWidth;

    public IObservableValue<int> Id => _id;

    /// <summary>The whole card.</summary>
    public Button Button => _infoBtn;

    /// <param name="shardsNeeded">For the next star; -1 at the highest one.</param>
    /// <param name="clickCallback">Gets whether the unit is still locked.</param>
    public void SetData(int unitId, int shardsNeeded, Action<bool>? clickCallback)
    {
        // A card may be filled again, and the former unit's subscriptions must not go on changing
        // it.
        Dispose();
        _id.Value = unitId;
        var model = Handler.UnitsModel.Get(unitId);
        var state = model.Data!;
        // A unit with no stars is not owned yet; the figure, the group's input, the state and the
        // click callback all depend on this.
        var isLocked = state.Stars.Value == 0;
        _unit.SetData(model.Unit);
        _world.SetData(Handler.Explorer.StaticStatic.Worlds[model.Unit.WorldId]);
        _unitClass.SetData(Handler.Classes[model.Unit.ClassId]);
        _figure.SetUnit(model.Unit, isLocked);
        _unitState.SetData(state);
        // Subscribed and not just read, so the rarity follows the equipment's stars while the card
        // is shown.
        DisposableList.Add(state.EquipmentStars.Subscribe(stars => _rarity.SetData(model.GetEquipmentRarity(stars))));
        _unitEquipmentSlots.SetData(model);
        _familiarGroup?.SetActive(model.Unit.HasFamiliar);
        _noRarityBorder.SetActive(state.EquipmentStars.Value == 0);
        ShowShards(state.Shards.Value, shardsNeeded, isLocked);
        _itemGroup.Interactable = !isLocked;
        // Clears the former callback, or one click would also act for the earlier unit. It clears
        // every other listener too, so anything else that hooks this button has to do so after
        // SetData.
        _infoBtn.Click.RemoveAll();
        _infoBtn.Click.Add(() => clickCallback?.Invoke(isLocked));
    }

    /// <summary>
    /// SetData calls this as well, so the state view is released on each refill and not just when
    /// the card goes away.
    /// </summary>
    public override void Dispose()
    {
        base.Dispose();
        _unitState.Dispose();
    }

    protected override void OnCreated() => _fullBarWidth = _shardsProgress.Width;

    private void ShowShards(int shards, int needed, bool isLocked)
    {
        // The first test matters at the highest star: with -1 needed, any number of shards would
        // pass the second one.
        var isReady = needed >= 1 && shards >= needed;
        _upgrageGroup.SetActive(isReady);
        _noUpgrageGroup.SetActive(!isReady);
        // The order decides: a locked unit is "Away" even with enough shards, and "Complete" is
        // left for an owned unit with no next star to pay for.
        _state.SetState(isLocked ? "Away" : isReady ? "Ready" : needed >= 1 ? "Growing" : "Complete");
        _shardsProgress.Object.Parent!.SetActive(needed >= 1);
        if (needed >= 1)
        {
            // The cast avoids integer division and the clamp stops a surplus from overrunning the
            // bar: 15 of 30 shards fill half, 45 of 30 fill it just once. The check above keeps
            // the divisor from being zero.
            _shardsProgress.Size = _shardsProgress.Size with { X = _fullBarWidth * Math.Clamp((float)shards / needed, 0, 1) };
            _shardsValue.SetArgs(shards, needed);
        }
    }
}
