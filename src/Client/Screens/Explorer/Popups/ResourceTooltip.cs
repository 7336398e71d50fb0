/*
 * Builds one row for each entry of the settings' resource head and hands a clicked row's money id
 * to the callback that came with the data.
 */
using Client.Framework.Widgets;
using Client.Screens.Meta;
using Engine.Canvas;

namespace Client.Screens.Explorer;

/// <summary>Lists the player's moneys; a click on one reports its id.</summary>
public sealed class ResourceTooltip : BaseTooltip<ResourceTooltip.Data>, ITooltipAnimated
{
    private readonly SimpleContainerHandler _container = null!;
    private readonly AnimationData? _animationData = null;

    public AnimationData? EndAnimation => _animationData;

    protected override void Init(Data data)
    {
        // The values only give the order, the keys are the ids: entries 7 → 2 and 3 → 1 list money
        // 3 before money 7.
        var moneyIds = Handler.Settings.PlayerSettings!.ResourcesHead.OrderBy(entry => entry.Value).Select(entry => entry.Key);
        _container.SetData(moneyIds, (id, item) =>
        {
            item.GetItemComponent<MoneyItemView>().SetData(id);
            item.GetItemComponent<Button>().Click.Add(() => data.Callback(id));
        });
    }

    public sealed record Data(Action<int> Callback);
}
