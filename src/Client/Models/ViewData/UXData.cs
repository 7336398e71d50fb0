using Client.Explorer;
using Client.Framework.Resources;
using Engine.Text;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;

namespace Client.Models;

/// <summary>Serves texts to the interface of a stage, and turns the gains that the drop calculator records into drop notices.</summary>
public sealed class UXData(IStateData state, IResourceService resources) : IUXData
{
    private readonly TextIndex _texts = new(state.SettingsState.SettingsStatic);

    public event Action<List<IDropData>>? DropFell;

    /// <summary>Never raised: units gain levels only between runs.</summary>
    public event Action<int>? UnitLevelUp
    {
        add { }
        remove { }
    }

    public (string? text, Font? font) GetText(string label)
    {
        var text = _texts.Find(label);
        return (text?.Text, string.IsNullOrEmpty(text?.Font) ? null : resources.GetSync<Font>(text.Font));
    }

    public IEmoji? GetEmoji(int id) => id == HardCodeIds.EmptyEmoji ? null : state.SettingsState.SettingsStatic.Emojies[id];

    /// <summary>A scorer that is not a money makes no notice.</summary>
    public void UpdateScorer(int scorerId, int delta)
    {
        if (state.ScorersState.StaticStatic.Moneys.Values.FirstOrDefault(money => money.ScorerId == scorerId) is { } gained)
        {
            Raise(new DropData($"{gained.IconId}_{state.SettingsState.GetSettingsMoneyIcon(delta)}", delta, null));
        }
    }

    public void UpdateItem(int itemId, int delta)
    {
        var item = state.InventoryState.StaticStatic.Inventories[itemId];
        Raise(new DropData(item.IconOrvanId, delta, item.BackOrvanId));
    }

    public void UpdateShards(int unitId, int delta) =>
        Raise(new DropData(ResourceUtility.BuildId(state.UnitsState.UnitsStatic[unitId].OrvanId, ResourceType.Shard), delta, null));

    private void Raise(DropData notice) => DropFell?.Invoke([notice]);

    public sealed record DropData(string? IconOrvanId, int Count, string? BackOrvanId) : IDropData;
}
