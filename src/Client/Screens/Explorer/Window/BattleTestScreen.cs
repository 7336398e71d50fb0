/*
 * Connects four buttons to the explorer facade when the component starts. Each handler passes this
 * component's own fields along as the arguments of its request and keeps no state. The facade has
 * to be injected before the first click, because the handlers use it unchecked.
 */
using System.Numerics;
using Client.Explorer;
using Client.Framework.App;
using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Data;
using Systems.Contracts;

namespace Client.Screens.Explorer;

/// <summary>A developer's panel for a stage scene: each button asks the explorer facade for one popup or window.</summary>
public sealed class BattleTestScreen : Component, IInjecteble
{
    /// <summary>
    /// Shared by the window and unit requests; the interactive one takes no position.
    /// </summary>
    private readonly Vector3 _position = default;
    private readonly ExplorerWindow _window = ExplorerWindow.RoomInfo;
    private readonly int _unitId = 0;
    private readonly int _interactiveId = 0;
    private readonly Button _button = null!;
    private readonly Button _showUnit = null!;
    private readonly Button _showInteractive = null!;
    private readonly Button _close = null!;
    private ExplorerFacade _explorer = null!;

    [Inject]
    public void Init(ExplorerFacade explorer) => _explorer = explorer;

    public void Click() => _explorer.ShowWindow(_window, _position, null);

    public void ShowUnit() => _explorer.ShowUnitInfo(_unitId, _position, null);

    /// <summary>
    /// Names a tap as the trigger and ignores what the callback receives.
    /// </summary>
    public void ShowInteractive() => _explorer.InteractiveActivation(_interactiveId, ActivationTriggerType.TapObject, _ => { });

    /// <summary>
    /// Asks to leave the battle; it closes neither a popup nor this panel.
    /// </summary>
    public void Close() => _explorer.LeaveBattle(null);

    protected override void OnStarted()
    {
        _button.Click.Add(Click);
        _showUnit.Click.Add(ShowUnit);
        _showInteractive.Click.Add(ShowInteractive);
        _close.Click.Add(Close);
    }
}
