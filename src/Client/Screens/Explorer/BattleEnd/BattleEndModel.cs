using Client.Framework.Windows;

namespace Client.Screens.Explorer;

/// <summary>The question whether to leave a running battle.</summary>
public sealed class BattleEndModel : BaseWindowModel<BattleEndModel>
{
    public int CountEnemies { get; private set; }

    /// <summary>True if the player has confirmed; read after the window has closed.</summary>
    public bool Result { get; private set; }

    public void Init(int count)
    {
        CountEnemies = count;
        Result = false;
    }

    public void Yes() => Result = true;
}
