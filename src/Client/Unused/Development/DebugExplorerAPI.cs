/*
 * Satisfies the explorer interface without any game logic behind it. The facets are plain settable
 * properties, so a test assigns the ones that its piece of the scene reads. Events accept handlers
 * without keeping them, the two activation commands do nothing, and the remaining methods throw.
 */
using Client.Battle;
using Client.Explorer;
using Client.Framework.Resources;
using Engine.Objects;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;

namespace Client.DevTools;

/// <summary>An explorer that does nothing, for trying out a piece of a stage scene alone. Its facets are null until its user sets them.</summary>
public sealed class DebugExplorerAPI : Component, IExplorerAPI
{
    /// <summary>
    /// The empty accessors drop the handler, so subscribing is harmless but code that waits for
    /// this event is never called. The other events work the same way.
    /// </summary>
    public event Action<bool>? BattleEnded { add { } remove { } }

    public event Action? NullStamina { add { } remove { } }

    public event Action? DeathExplorer { add { } remove { } }

    public event Action<IBattleData>? BattleDataGenerated { add { } remove { } }

    public event Action<string, Action>? StartActionScene { add { } remove { } }

    public event Action<IBattleData>? BattleStarted { add { } remove { } }

    /// <summary>
    /// The null! only quiets the compiler: reading a facet before it is assigned yields null.
    /// </summary>
    public IResourceService Resource { get; set; } = null!;

    public IViewProviders RegisterProvider { get; set; } = null!;

    public IActivationProvider ActivationProvider { get; set; } = null!;

    public ICutSceneProvider CutSceneProvider { get; set; } = null!;

    public IPositionProvider PositionProvider { get; set; } = null!;

    public IExplorerData ExplorerData { get; set; } = null!;

    public IExplorerCommands ExplorerCommands { get; set; } = null!;

    public IBattleCommands BattleCommands { get; set; } = null!;

    public IFormulaLogic Calculator { get; set; } = null!;

    public IUXData UXData { get; set; } = null!;

    public IUXCommands UXCommands { get; set; } = null!;

    /// <summary>
    /// Stays null, as does BattleData, so callers have to cope with having no explorer or battle
    /// data.
    /// </summary>
    public ExplorerData? Handler => null;

    public IBattleData? BattleData => null;

    public void ExecuteImpact(ExplorerImpactType type, int id)
    {
    }

    public void InteractiveActivation(int id)
    {
    }

    /// <summary>
    /// Throws instead of returning a made-up result, so a scene piece that reaches this call cannot
    /// run on this class.
    /// </summary>
    public IEmoji GetEmoji(int id) => throw new NotImplementedException();

    public void RestoreRoomData() => throw new NotImplementedException();

    public void LeaveExplorer() => throw new NotImplementedException();
}
