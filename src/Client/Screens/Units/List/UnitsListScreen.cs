/*
 * Builds the collection when the window opens. The model gives the ordered ids, the line is scaled
 * for their count, and the container then fills a card for each: its data and click first, then
 * the prepared hub, then its place on the line.
 */
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;

namespace Client.Screens.Units;

/// <summary>The traveller collection: one card for each unit of the roster.</summary>
public sealed class UnitsListScreen : BaseWindow<UnitsListModel>
{
    private const string CardSound = "snd_window_unit";

    private readonly SimpleContainerHandler _units = null!;
    private readonly Clothesline _line = null!;
    private ViewDataHandler _handler = null!;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    protected override void OnIniting(UnitsListModel model)
    {
        var ids = model.GetUnits();
        _line.Prepare(ids.Count);
        _units.SetData(ids, (id, item) =>
        {
            var unit = _handler.UnitsModel.Get(id);
            var stars = unit.Data!.Stars.Value;
            // At the unit's last star -1 tells the card to hide its shards bar.
            var shardsNeeded = stars == unit.CountStars ? -1 : model.GetNeedUnitShards(id, stars);
            item.GetItemComponent<UnitsListItemView>().SetData(id, shardsNeeded, _ =>
            {
                _handler.PlaySound(CardSound);
                model.UnitInfo(id);
            });
            // Has to follow SetData, which removes all click listeners from this same button.
            model.PrepareUnitInfo(id, item.GetItemComponent<UnitsListItemView>().Button);
            // The position sets the tilt, the delay and the row start: index 5 tilts by -1 degree
            // and waits 0.2 seconds.
            _line.Hang(item.GetItemComponent<PeggedCard>(), ids.IndexOf(id));
        });
    }
}
