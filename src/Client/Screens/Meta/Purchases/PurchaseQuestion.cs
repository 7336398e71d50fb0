using Client.Framework.Windows;
using Engine.Loop;

namespace Client.Screens.Meta;

/// <summary>Asks before something is bought in a window that the player did not open.</summary>
public static class PurchaseQuestion
{
    /// <param name="refused">Runs after every other answer than yes, including a closed question.</param>
    public static IEnumerator<Wait?> Ask(IGuiService gui, Action agreed, Action? refused = null)
    {
        var question = gui.GetData<UniversalDialogModel>();
        question.Model.Init("purchase_title", "purchase_text");
        yield return Wait.For(gui.WaitWindowClose(question));
        (question.Model.Result ? agreed : refused)?.Invoke();
    }
}
