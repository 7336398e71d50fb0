using Client.Framework.Widgets;

namespace Client.Screens.Explorer;

/// <summary>Explains the buffs that apply to the whole team.</summary>
public sealed class BuffsTooltip : BaseTooltip<BuffsTooltip.Data>
{
    private readonly SimpleContainerHandler _buffs = null!;

    protected override void Init(Data data) => _buffs.SetData(data.BuffIds, (id, item) => item.GetItemComponent<BuffItemView>().SetData(id, null));

    public sealed record Data(IEnumerable<int> BuffIds);
}
