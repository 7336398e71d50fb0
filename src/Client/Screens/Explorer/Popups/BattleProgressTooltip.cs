/*
 * Fills two texts from a record that the explorer window builds from the latest battle, or from
 * zeros and an empty goal when there has been none.
 */
using Client.Framework.Widgets;

namespace Client.Screens.Explorer;

/// <summary>Shows the number of enemies left and the goal of the battle.</summary>
public sealed class BattleProgressTooltip : BaseTooltip<BattleProgressTooltip.Data>
{
    private readonly LogicTextComponent _countEnemy = null!;
    private readonly LogicTextComponent _winTarget = null!;

    protected override void Init(Data data)
    {
        _countEnemy.SetArgs(data.LiveEnemies, data.CountEnemies);
        _winTarget.SetArgs(data.WinTarget);
        _winTarget.Object.SetActive(data.WinTarget != "");
    }

    /// <summary>
    /// The total comes first here, but the text takes the living first.
    /// </summary>
    public sealed record Data(int CountEnemies, int LiveEnemies, string WinTarget);
}
