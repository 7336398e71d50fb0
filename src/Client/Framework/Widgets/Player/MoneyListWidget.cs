using Client.Screens.Explorer;
using Client.Screens.Meta;
using Engine.Canvas;

namespace Client.Framework.Widgets;

/// <summary>The money counters of a window. Which moneys it lists is set by the window's record in the design data, or by code.</summary>
public sealed class MoneyListWidget : BaseWidget
{
    private readonly SimpleContainerHandler? _container = null;

    /// <summary>Opens a tooltip with all moneys.</summary>
    private readonly ButtonTooltipCreator? _creator = null;

    /// <summary>The list is filled only by <see cref="SetResource"/>.</summary>
    private readonly bool _customResource = false;
    private readonly bool _isShort = false;
    private readonly string _windowId = "";

    public void SetId(string windowId)
    {
        if (!_customResource)
        {
            SetResource(Handler.GetWindow(windowId)?.Resources);
        }
    }

    /// <summary>Lists the moneys among the values, in the order of the money table.</summary>
    public void SetResource(IReadOnlyDictionary<int, int>? resources)
    {
        var ids = Handler.Scorers.StaticStatic.Moneys.Keys.Intersect(resources?.Values ?? []);
        _container?.SetData(ids, (id, item) =>
        {
            item.GetItemComponent<MoneyItemView>().SetData(id);
            item.FindItemComponent<Button>()?.Click.Add(() => Click(id));
        });
    }

    public void Click(int id)
    {
        _creator?.Close();
        Model.OpenMoneyInfo(id, _isShort);
    }

    protected override void Init()
    {
        _creator?.SetData<ResourceTooltip, ResourceTooltip.Data>(new ResourceTooltip.Data(Click));
        if (_windowId.Length > 0)
        {
            SetId(_windowId);
        }
    }
}
