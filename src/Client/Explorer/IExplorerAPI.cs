using Client.Battle;
using Client.Framework.Resources;
using RiziVuder.Logic;

namespace Client.Explorer;

/// <summary>Everything a stage scene needs from the logic and the windows during a run.</summary>
public interface IExplorerAPI
{
    IResourceService Resource { get; }

    IViewProviders RegisterProvider { get; }

    IActivationProvider ActivationProvider { get; }

    ICutSceneProvider CutSceneProvider { get; }

    IPositionProvider PositionProvider { get; }

    IExplorerData ExplorerData { get; }

    IExplorerCommands ExplorerCommands { get; }

    IBattleCommands BattleCommands { get; }

    /// <summary>Evaluates formulas over the live state, which runs ahead of the views while a turn is played.</summary>
    IFormulaLogic Calculator { get; }

    IUXData UXData { get; }

    IUXCommands UXCommands { get; }

    /// <summary>Raised in the middle of a turn's playback: true for a won battle, false for a lost one.</summary>
    event Action<bool>? BattleEnded;

    /// <summary>Raised when the stamina has run out outside a battle.</summary>
    event Action? NullStamina;

    /// <summary>Raised when no unit is alive in a team slot.</summary>
    event Action? DeathExplorer;

    event Action<IBattleData>? BattleDataGenerated;

    /// <summary>Asks the scene to play the action scene with this id and to call back when it has ended.</summary>
    event Action<string, Action>? StartActionScene;
}
