using System.Numerics;
using Client.Battle;
using Client.Explorer;
using Client.Framework.Windows;

namespace Client.Screens.Explorer;

/// <summary>The window model of the window over a stage.</summary>
public sealed class ExplorerModel : BaseWindowModel<ExplorerModel>
{
    public event Action? OnHide;

    public IBattleData? Battle { get; private set; }

    public void SetBattle(IBattleData battleData) => Battle = battleData;

    public void HideTooltip() => OnHide?.Invoke();

    public void SetTooltipData(ExplorerWindow window, Vector3 position) => throw new NotImplementedException();

    public void SetDetailedData(int unitId, Vector3 position) => throw new NotImplementedException();

    public void SetAbilityTooltipData(int unitId, int abilityId, Vector3 position, AbilityShowType type) => throw new NotImplementedException();
}
