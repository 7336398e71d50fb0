/*
 * Draws a unit's stars and shard progress, and redraws them while the unit's record changes. A
 * change of stars redraws everything, because it also moves the shard threshold; a change of
 * shards redraws only the bar, the count and the state.
 */
using Base;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Canvas;

namespace Client.Screens.Units;

/// <summary>The hub's stars, and the shards on the way to the next one.</summary>
public sealed class UnitStarPanel : BaseElement
{
    private readonly StarsComponent _stars = null!;

    /// <summary>Marks the place of the star that is being collected.</summary>
    private readonly SimpleStarsComponent _nextStar = null!;

    private readonly LogicTextComponent _shardsCount = null!;
    private readonly Bar _shardsBar = null!;
    private readonly StateTransitionContainer _states = null!;

    public enum State
    {
        Progress = 0,
        Upgrade = 1,
        Max = 2,
    }

    public void SetData(int unitId)
    {
        // Drops the subscriptions to the previous unit, which would otherwise go on drawing over
        // this one.
        Dispose();
        var model = Handler.UnitsModel.Get(unitId);
        DisposableList.Add(model.Data!.Stars.Subscribe(stars =>
        {
            _stars.SetData(model.CountStars, stars, StarsComponent.State.Yellow);
            _nextStar.SetData(stars + 1);
            ShowShards(model);
        }));
        DisposableList.Add(model.Data.Shards.SubscribeToChanges(_ => ShowShards(model)));
    }

    private void ShowShards(IUnitModel model)
    {
        var shards = model.Data!.Shards.Value;
        var needed = model.NextRarity?.Shards ?? 0;
        // With 30 of 80 shards the bar stands at 0.375; without the cast, integer division would
        // give 0. With no next rarity the threshold is 0 and the bar is full.
        _shardsBar.Value = needed > 0 ? (float)shards / needed : 1;
        _shardsCount.SetArgs(shards, needed);
        _states.SetState(model.NextRarity == null ? State.Max : model.CanRaiseStars ? State.Upgrade : State.Progress);
    }
}
