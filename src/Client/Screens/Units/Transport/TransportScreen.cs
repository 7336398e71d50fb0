using Base;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Hud;
using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;

namespace Client.Screens.Units;

/// <summary>The team window: the player's units and the reserve. It has no background, as the pier is drawn in the world under it.</summary>
public sealed class TransportScreen : BaseWindow<ITransportModel>
{
    private readonly Template _scene = null!;
    private readonly ScrollContainerHandler _units = null!;
    private readonly StaticContainerHandler _staticSlots = null!;
    private readonly UIData.MapData _mapData = null!;
    private readonly StateTransitionContainer _state = null!;
    private readonly LogicTextComponent _stamina = null!;
    private readonly Button _continue = null!;
    private ITransportModel _model = null!;
    private SceneObject? _pier;
    private TransportRoot? _root;

    public void ShowStamina() => _model.ShowStamina();

    public void Continue() => _model.Continue();

    /// <param name="isFullMap">True for the window's full form, with the map folded; false while the map is unfolded over it.</param>
    public void SetMode(bool isFullMap)
    {
        _state.SetState(isFullMap ? "Full" : "Mini");
        if (isFullMap)
        {
            _root?.CloseFullMap();
        }
    }

    protected override void OnShowing(Action callback)
    {
        Object.SetActive(true);
        // Created for each show: its driver and its registry must be gone before a stage brings its own.
        _pier = _scene.Create();
        Object.Loop.Scenes.Keep(_pier);
        _root = _pier.GetInChildren<TransportRoot>()!;
        _root.Init(_model.Transport, _mapData, CameraService.Camera);
        // After Init, as the map replaces this button's listeners.
        _mapData.FullMapButton.Click.Add(() => SetMode(false));
        SetMode(true);
        callback();
    }

    protected override void OnIniting(ITransportModel model)
    {
        _model = model;
        _units.SetData(model.Units, FillUnit);
        _staticSlots.SetData(model.AllReserveSlots, FillReserveSlot);
        Disposable.Add(model.TeamStamina.Subscribe(stamina => _stamina.SetArgs(stamina)));
        Disposable.Add(model.CanContinue.Subscribe(canContinue => _continue.Interactable = canContinue));
    }

    protected override void OnDisposing()
    {
        // First the characters, while the registry that they leave still exists.
        _root?.IsEnabled = false;
        _root = null;
        _pier?.Destroy();
        _pier = null;
    }

    private void FillUnit(int unitId, IInitItemView item)
    {
        var unit = _model.GetData(unitId);
        var state = item.GetItemComponent<StateTransitionContainer>();
        item.GetItemComponent<UnitItemView>().SetData(unitId);
        item.GetItemComponent<ButtonsContainer>().Init(() => _model.SetUnitId(unitId));
        Disposable.Add(unit.Select.Subscribe(isPicked => state.SetState(isPicked ? "Select" : "NoSelect")));
        Disposable.Add(unit.InCommand.Subscribe(isPlaced => state.SetState(isPlaced ? "Command" : "NoCommand")));
    }

    private void FillReserveSlot(int slotId, IInitItemView item)
    {
        var transport = _model.Transport;
        var state = item.GetItemComponent<StateTransitionContainer>();
        item.GetItemComponent<ButtonsContainer>().Init(() => transport.SetSlot(slotId));
        Disposable.Add(transport.SelectId.Subscribe(picked => state.SetState(picked == slotId ? "Select" : "NoSelect")));
        Disposable.Add(transport.GetUnitSlot(slotId).Subscribe(unit =>
        {
            state.SetState(unit == null ? "Empty" : "Unit");
            if (unit != null)
            {
                item.GetItemComponent<UnitItemView>().SetData(unit.StaticData.Id);
            }
        }));
    }
}
