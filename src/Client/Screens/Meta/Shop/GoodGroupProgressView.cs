using Base;
using Client.Flow;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Models;
using RiziVuder.Logic.Static;
using Systems.Common;

namespace Client.Screens.Meta;

/// <summary>The time until a group gets new goods, and the price of getting them now.</summary>
public sealed class GoodGroupProgressView : GoodGroupItemView
{
    // The button stays under the pointer, so rapid clicks would pay for goods that the player never saw.
    private const double SecondsBetweenRefreshes = 1;

    private readonly PriceComponent _price = null!;
    private readonly TimeComponent _time = null!;
    private IGoodsModel _goods = null!;
    private ITimeModel _days = null!;
    private IGoodGroupItemModel? _model;
    private double _nextRefreshSeconds;

    public IGoodGroup? Static => _model?.Static;

    [Inject]
    public void Init(IGoodsModel goods, ITimeModel days)
    {
        _goods = goods;
        _days = days;
    }

    /// <param name="callback">Gets the group id when the player pays.</param>
    public GoodGroupProgressView SetData(int groupId, Action<int> callback)
    {
        DisposableList.Dispose();
        _model = _goods.GetGroup(groupId);
        _time.SetDuration(0);
        if (_model.FinishTime is { } finishTime)
        {
            // The daily reset also restocks every group that can be restocked for a price.
            DisposableList.Add(finishTime.Subscribe(time => _time.SetFinishTime(_model.CurrentPrice.Value == null ? time : Math.Min(time, _days.NextDay))));
        }

        // The rules refuse an early refresh that has no price.
        DisposableList.Add(_model.CurrentPrice.Subscribe(price => _price.SetData(price, isInteracteble: price != null, () => Pay(groupId, callback))));
        return this;
    }

    private void Pay(int groupId, Action<int> callback)
    {
        var now = Object.Loop.Time.RealSeconds;
        if (now >= _nextRefreshSeconds)
        {
            _nextRefreshSeconds = now + SecondsBetweenRefreshes;
            Handler.PlaySound("coins");
            callback(groupId);
        }
    }
}
