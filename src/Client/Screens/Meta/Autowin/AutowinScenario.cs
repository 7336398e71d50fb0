using Engine.Loop;

namespace Client.Screens.Meta;

/// <summary>Wins a stage a number of times without playing it. The gains are left in the drop calculator.</summary>
public sealed class AutowinScenario(int selectedStageId, int tryCount) : PurchaseScenario
{
    protected override IEnumerator<Wait?> Run()
    {
        Drop.Refresh();
        Context.Commands.StageAutowin(selectedStageId, tryCount);
        yield return Wait.EndOfFrame;
    }
}
