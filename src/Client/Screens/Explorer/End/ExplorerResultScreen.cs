using Client.Framework.Widgets;
using Client.Framework.Windows;
using Engine.Animation;
using Engine.Objects;

namespace Client.Screens.Explorer;

/// <summary>Lists the experience and the finds of a run.</summary>
public sealed class ExplorerResultScreen : BaseWindow<ExplorerResultModel>
{
    private const int MostWithoutScrolling = 12;
    private const float FirstPrizeSeconds = 0.2f, BetweenPrizesSeconds = 0.08f;

    private readonly DropComponent _exp = null!;
    private readonly SimpleContainerHandler _container = null!;

    /// <summary>Takes the container's place if there are more finds than fit the window.</summary>
    private readonly SimpleContainerHandler _scrolledContainer = null!;
    private readonly SceneObject _scroll = null!;
    private readonly SceneObject _emptyNote = null!;
    private readonly LogicTextComponent _closeTitle = null!;

    protected override void OnIniting(ExplorerResultModel model)
    {
        _exp.Object.SetActive(model.Drop.Exp > 0);
        _exp.SetExp(model.Drop.Exp);

        // By position, not by id: a money, an item and a unit can have the same id.
        var drops = model.Drop.SumDrop.ToList();
        var isScrolled = drops.Count > MostWithoutScrolling;
        var container = isScrolled ? _scrolledContainer : _container;
        container.SetArrayData(drops, (index, item) =>
        {
            item.GetItemComponent<DropComponent>().SetData(drops[index].Id, drops[index].Type, drops[index].Count);
            var motion = item.GetItemComponent<ClipPlayer>();
            motion.Play("prize");
            motion.Time = -FirstPrizeSeconds - (index * BetweenPrizesSeconds);
        });
        _container.Object.SetActive(drops.Count > 0 && !isScrolled);
        _scroll.SetActive(isScrolled);
        _emptyNote.SetActive(drops.Count == 0);
        _closeTitle.SetLabel(drops.Count > 0 ? "explore_result_collect" : "explore_end_home");
    }
}
