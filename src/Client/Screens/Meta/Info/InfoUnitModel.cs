namespace Client.Screens.Meta;

public interface IInfoUnitDialog : IInfoModel;

/// <summary>The window model of the information on a unit and its shards.</summary>
public sealed class InfoUnitModel : InfoModel<InfoUnitModel>, IInfoUnitDialog
{
    protected override bool ListsNoSources => true;

    public void SetData(int id, bool isShort) => Prepare(id, InfoItemType.Common, isShort);

    public void SetNeeded(int id) => Prepare(id, InfoItemType.Needed, isShort: false);

    protected override SearchModel CreateSearch(int id) => SearchModel.CreateForUnit(Container, id, Close);
}
