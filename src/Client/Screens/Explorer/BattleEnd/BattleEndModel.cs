using Client.Framework.Windows;

namespace Client.Screens.Explorer;

/// <summary>The question before leaving a running battle.</summary>
public sealed class BattleEndModel : BaseWindowModel<BattleEndModel>
{
    /// <summary>The enemies that are still alive.</summary>
    public int CountEnemies { get; private set; }

    /// <summary>True when the player confirmed. It is read after the window has closed.</summary>
    public bool Result { get; private set; }

    /// <summary>Starts a new question: the model is reused, and an earlier answer must not count again.</summary>
    public void Init(int count)
    {
        CountEnemies = count;
        Result = false;
    }

    public void Yes() => Result = true;
}
