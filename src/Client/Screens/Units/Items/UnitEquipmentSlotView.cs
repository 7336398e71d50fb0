using Client.Framework.Widgets;
using Client.Models;
using Engine.Canvas;
using Engine.Loop;
using Engine.Templates;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Screens.Units;

/// <summary>One slot of a unit's current equipment step, with the item that fills it.</summary>
public sealed class UnitEquipmentSlotView : BaseWidgetComponent
{
    private readonly Button _click = null!;
    private readonly InventoryStaticView _icon = new();

    /// <summary>The item once more, for an effect that moves it.</summary>
    private readonly InventoryStaticView _effectIcon = new();

    private readonly LogicTextComponent? _gain = null;

    /// <summary>The length of the effect between <see cref="LevelUp"/> and <see cref="LevelUpEnd"/>.</summary>
    private readonly float _seconds = 1;

    private int _slotId;
    private int _itemId;
    private Action<int>? _callback;

    public TemplateEvent LevelUp { get; } = new();

    public TemplateEvent LevelUpEnd { get; } = new();

    /// <param name="callback">Gets the slot number on a click.</param>
    public void SetData(IEquipment slot, Action<int>? callback)
    {
        _itemId = slot.ItemId;
        _slotId = slot.Slot;
        _callback = callback;
        var item = Handler.GetInventoryItem(_itemId);
        _icon.SetData(item);
        _effectIcon.SetData(item);
    }

    /// <summary>Shows how much the item would change the parameter that it is for.</summary>
    public void ShowGain(int unitId, IEquipment piece)
    {
        var param = piece.Strength != 0 ? ParamType.UnitStrength : piece.HpMax != 0 ? ParamType.UnitHpMax : ParamType.UnitInitiative;
        var (now, then) = (Handler.Calculator.CalculateParam(unitId, param), Handler.Calculator.CalculateParam(unitId, param, piece));
        _gain?.SetArgs(MathF.Truncate(then) - MathF.Truncate(now));
    }

    public void OnClick() => _callback?.Invoke(_slotId);

    public void InvokeLevelUp() => Object.Loop.Start(PlayLevelUp(), Object);

    /// <summary>Tells the player where the slot's item can be found.</summary>
    public void ShowInfo() => Model.OpenItemNeeded(_itemId, 1);

    protected override void OnCreated() => _click.Click.Add(OnClick);

    private IEnumerator<Wait?> PlayLevelUp()
    {
        LevelUp.Invoke();
        yield return Wait.Seconds(_seconds);
        LevelUpEnd.Invoke();
    }
}
