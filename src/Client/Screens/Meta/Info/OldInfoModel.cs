using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the plain information dialog, which lists no sources.</summary>
public sealed class OldInfoModel : BaseWindowModel<OldInfoModel>
{
    public enum WindowType { Info = 0, Needed = 1, Download = 2 }

    public enum DataType { Item = 0, Money = 1 }

    /// <summary>A money id or an item id.</summary>
    public int Id { get; private set; }

    public WindowType Type { get; private set; }

    /// <summary>The missing amount.</summary>
    public float Count { get; private set; }

    public DataType Data { get; private set; }

    public void SetData(int id, DataType type)
    {
        Id = id;
        Data = type;
        Type = WindowType.Info;
    }

    public void SetNeeded(int id, float count, DataType type)
    {
        SetData(id, type);
        Type = WindowType.Needed;
        Count = count;
    }

    public void SetDownload() => Type = WindowType.Download;
}
