using Client.Framework.Windows;
using Engine.Loop;

namespace Client.Screens.Meta;

/// <summary>The dialog that announces one new player level.</summary>
public sealed class NewLevelUserModel : BaseWindowModel<NewLevelUserModel>
{
    public int Level { get; private set; }

    /// <summary>Shows the dialog; the wait ends when it has closed.</summary>
    public static Wait Announce(IGuiService gui, int level)
    {
        var dialog = gui.GetData<NewLevelUserModel>();
        dialog.Model.SetData(level);
        return Wait.For(gui.WaitWindowClose(dialog));
    }

    public void SetData(int level) => Level = level;
}
