using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Screens.Meta;

/// <summary>Shows a new player level with its description and rewards.</summary>
public sealed class NewLevelUserDialog : BaseWindow<NewLevelUserModel>
{
    private readonly LogicTextComponent _level = null!;
    private readonly LogicTextComponent _description = null!;
    private readonly SimpleContainerHandler _container = null!;
    private ViewDataHandler _handler = null!;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    protected override void OnIniting(NewLevelUserModel model)
    {
        var record = _handler.Player.LevelsStatic.Values.FirstOrDefault(level => level.Level == model.Level);
        _level.SetArgs(model.Level);
        _description.SetArgs(record?.Description ?? "");
        var rewards = record == null ? [] : GetRewards(record);
        _container.SetArrayData(rewards, (index, item) =>
            item.GetItemComponent<DropComponent>().SetData(rewards[index].Id, rewards[index].Type, rewards[index].Count));
    }

    private List<DropEntry> GetRewards(IPlayerLevel level) =>
    [
        .. level.RewardMoney.Select(money => new DropEntry(_handler.GetMoney(money.Key).ScorerId, DropType.Money, money.Value)),
        .. level.RewardShards.Select(shards => new DropEntry(shards.Key, DropType.Shard, shards.Value)),
        .. level.RewardInventory.Select(item => new DropEntry(item.Key, DropType.Inventory, item.Value)),
    ];
}
