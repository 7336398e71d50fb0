using Client.Framework.Widgets;
using Client.Screens.Meta;
using Engine.Canvas;

namespace Client.Screens.Explorer;

/// <summary>Lists all moneys of the player.</summary>
public sealed class ResourceTooltip : BaseTooltip<ResourceTooltip.Data>, ITooltipAnimated
{
    private readonly SimpleContainerHandler _container = null!;
    private readonly AnimationData? _animationData = null;

    public AnimationData? EndAnimation => _animationData;

    protected override void Init(Data data)
    {
        var moneys = Handler.Settings.PlayerSettings!.ResourcesHead.OrderBy(entry => entry.Value).Select(entry => entry.Key);
        _container.SetData(moneys, (id, item) =>
        {
            item.GetItemComponent<MoneyItemView>().SetData(id);
            item.GetItemComponent<Button>().Click.Add(() => data.Callback(id));
        });
    }

    /// <param name="Callback">Gets the id of the clicked money.</param>
    public sealed record Data(Action<int> Callback);
}
