using Base;
using Client.Framework.App;
using Client.Models;

namespace Client.Screens.Meta;

public interface IInfoInventoryModel : IInfoModel
{
    /// <summary>The count that is missing now.</summary>
    float Needed { get; }
}

/// <summary>The window model of the information on an inventory item.</summary>
public sealed class InfoInventoryModel : InfoModel<InfoInventoryModel>, IInfoInventoryModel
{
    private ViewDataHandler _handler = null!;
    private IObservableValue<int?> _owned = null!;
    private float _wanted;

    public float Needed => Math.Max(0, _wanted - (_owned.Value ?? 0));

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    public void SetData(int id, bool isShort) => Prepare(id, InfoItemType.Common, isShort);

    /// <param name="id">The item id.</param>
    /// <param name="count">The count that is missing at this moment.</param>
    public void SetNeeded(int id, float count)
    {
        Prepare(id, InfoItemType.Needed, isShort: false);
        _wanted = count + (_owned.Value ?? 0);
    }

    public override void PostInit(int id, bool isShort)
    {
        _owned = _handler.Inventory.GetInventoriesProperty(id);
        _wanted = 0;
        base.PostInit(id, isShort);
    }

    protected override SearchModel CreateSearch(int id) => SearchModel.CreateForItem(Container, id, Close);
}
