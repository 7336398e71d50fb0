/*
 * Publishes the id of the shown group, 0 until the first SetData, which sets the id before it
 * looks the group up and fills the static part.
 */
using Base;
using Client.Framework.Widgets;
using Client.Models;
using Client.Story;

namespace Client.Screens.Meta;

/// <summary>The name and icon of a good group.</summary>
public class GoodGroupItemView : BaseElement, IContext
{
    private readonly GoodGroupStaticView _static = new();
    private readonly ObservableValue<int> _id = new(0);

    public IObservableValue<int> Id => _id;

    public GoodGroupItemView SetData(int groupId)
    {
        _id.Value = groupId;
        _static.SetData(Handler.GoodGroups[groupId]);
        return this;
    }
}
