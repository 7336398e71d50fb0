using System.Diagnostics.CodeAnalysis;
using Base;
using RiziVuder.Logic.Static;

namespace Client.Services;

public enum AdStatus
{
    Available = 0,
    NoAvailable = 1,

    /// <summary>A load or a show is in progress.</summary>
    Waited = 2,
}

/// <summary>The advert slot of one currency.</summary>
public interface IAdItem
{
    /// <summary>The currency id.</summary>
    int Id { get; }

    IObservableValue<AdStatus> Status { get; }

    IMoney MoneyType { get; }
}

/// <summary>Shows rewarded adverts for the currencies that can be earned by watching one.</summary>
public interface IAdService
{
    bool TryGetValue(int moneyType, [NotNullWhen(true)] out IAdItem? item);

    /// <summary>Invokes the callback once the player has earned the reward; the callback grants it.</summary>
    void ShowReward(int moneyType, int count, Action callback);
}
