using Client.Battle;
using Client.Explorer;
using RiziVuder.Logic.State;

namespace Client.Screens.Explorer;

/// <summary>Looks up the battle unit whose buffs a view wants to show.</summary>
public sealed class BuffModel(IExplorerData explorer, IBattleData battle, IStateData state)
{
    public IExplorerData Explorer => explorer;

    public IStateData State => state;

    public Dictionary<int, Gui.ViewModels.Explorer.AbilityData> Data { get; } = [];

    /// <summary>Null when the battle has no unit with the id that was set.</summary>
    public IUnitBattleData? Unit { get; private set; }

    public void SetData(int unitId) => Unit = battle.Units.FirstOrDefault(unit => unit.Id == unitId);
}
