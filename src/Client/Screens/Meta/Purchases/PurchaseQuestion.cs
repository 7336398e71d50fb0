using Client.Framework.App;
using Client.Framework.Windows;
using Engine.Loop;
using Systems.Transitions;

namespace Client.Screens.Meta;

/// <summary>Asks before something is bought in a window that the player did not open: it may lie under a click that was meant for something else.</summary>
/// <param name="refused">Runs after every other answer than yes, including a closed question.</param>
public sealed class PurchaseQuestion(Action agreed, Action? refused = null) : BaseYieldScenario
{
    private IGuiService _gui = null!;

    [Inject]
    public void Init(IGuiService gui) => _gui = gui;

    protected override IEnumerator<Wait?> Run()
    {
        var question = _gui.GetData<UniversalDialogModel>();
        question.Model.Init("purchase_title", "purchase_text");
        yield return Wait.For(_gui.WaitWindowClose(question));
        (question.Model.Result ? agreed : refused)?.Invoke();
    }
}
