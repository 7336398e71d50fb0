namespace Client.Screens.Meta;

public interface IInfoInventoryModel : IInfoModel
{
    /// <summary>The missing count.</summary>
    float Needed { get; }
}

/// <summary>The window model of the information on an inventory item.</summary>
public sealed class InfoInventoryModel : InfoModel<InfoInventoryModel>, IInfoInventoryModel
{
    public float Needed { get; set; }

    public void SetData(int id, bool isShort) => Prepare(id, InfoItemType.Common, isShort);

    public void SetNeeded(int id, float count)
    {
        Needed = count;
        Prepare(id, InfoItemType.Needed, isShort: false);
    }

    protected override SearchModel CreateSearch(int id) => SearchModel.CreateForItem(Container, id, Close);
}
