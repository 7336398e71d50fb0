/*
 * Subscribes to the player's level on construction and sends one event for each change until
 * disposed. The same text names both the event and its level parameter.
 */
using Base;
using RiziVuder.Logic;
using Statistic;

namespace Client.Services;

/// <summary>Reports every player level-up to analytics.</summary>
public sealed class PlayerLevelModel(IClientLogicContext context) : IDisposable
{
    private const string LevelAchieved = "fb_mobile_level_achieved";

    private readonly IDisposable _subscription = context.State.PlayerState.Level
        .SubscribeToChanges(level => StatisticHandler.Send(new StatEvent(LevelAchieved).AddParam(LevelAchieved, level)));

    public void Dispose() => _subscription.Dispose();
}
