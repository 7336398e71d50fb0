using Base;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Client.Story;
using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Screens.Units;

/// <summary>The card of one unit, with its static parts only or following its state.</summary>
public sealed class UnitItemView : BaseElement, IContext
{
    private readonly UnitStaticView _unit = new();
    private readonly WorldStaticView _world = new();
    private readonly UnitClassStaticView _unitClass = new();
    private readonly UnitStateView _unitState = new();
    private readonly RarityStaticView _equipmentRarity = new();
    private readonly StateTransitionContainer? _state = null;
    private readonly Image? _shardsBar = null;
    private readonly LogicTextComponent? _shardsCount = null;
    private readonly UnitFigure? _figure = null;

    /// <summary>Level, stars and whatever else is shown only while the card follows an owned unit.</summary>
    private readonly List<SceneObject> _ownedParts = [];

    private readonly ObservableValue<int> _id = new(0);
    private int _shardsNeeded;

    public IUnitModel Data { get; private set; } = null!;

    public IUnit Unit => Data.Unit;

    public IObservableValue<int> Id => _id;

    /// <summary>Shows the unit with its live state, or only its static parts if the player has no record of it.</summary>
    public void SetData(int unitId)
    {
        var state = Handler.UnitsModel.Get(unitId).Data;
        ShowStatic(unitId, isAway: state is { Stars.Value: 0 });
        if (state != null)
        {
            _equipmentRarity.SetData(Data.GetEquipmentRarity(state.EquipmentStars.Value));
            SetState(state);
        }
    }

    /// <summary>Shows only what never changes: name, pictures, world and class.</summary>
    public UnitItemView SetStatic(int unitId)
    {
        ShowStatic(unitId, isAway: false);
        return this;
    }

    public void SetState(IUnitDataClient state)
    {
        Dispose();
        _unitState.SetData(state);
        if (_state != null)
        {
            DisposableList.Add(state.FamiliarUnlock.Subscribe(SetStateFamiliar));
        }

        // Stars before shards: the bar needs the threshold.
        DisposableList.Add(state.Stars.Subscribe(stars =>
        {
            _shardsNeeded = Data.NextRarity?.Shards ?? 0;
            ShowOwnedParts(stars > 0);
        }));
        DisposableList.Add(state.Shards.Subscribe(ShowShards));
    }

    public void SetStateFamiliar(bool unlocked) => _state?.SetState(!Unit.HasFamiliar ? "None" : unlocked ? "Unlock" : "Lock");

    public override void Dispose()
    {
        base.Dispose();
        _unitState.Dispose();
    }

    private void ShowStatic(int unitId, bool isAway)
    {
        Dispose();
        Data = Handler.UnitsModel.Get(unitId);
        _id.Value = unitId;
        _unit.SetData(Unit);
        _world.SetData(Handler.Explorer.StaticStatic.Worlds[Unit.WorldId]);
        _unitClass.SetData(Handler.Classes[Unit.ClassId]);
        _figure?.SetUnit(Unit, isAway);
        ShowOwnedParts(false);
    }

    private void ShowOwnedParts(bool areShown) => _ownedParts.ForEach(part => part.SetActive(areShown));

    private void ShowShards(int shards)
    {
        var part = _shardsNeeded > 0 ? (float)Math.Clamp(shards, 0, _shardsNeeded) / _shardsNeeded : 1;
        _shardsBar?.Rect.AnchorMax = _shardsBar.Rect.AnchorMax with { X = part };
        _shardsCount?.SetArgs(shards, _shardsNeeded);
    }
}
