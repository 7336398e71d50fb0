namespace Client.Framework.Widgets;

/// <summary>Marks a part of a window with an item id.</summary>
public sealed class InventoryWidget : BaseWidget
{
    public int ItemId { get; set; }

    protected override void Init()
    {
    }
}
