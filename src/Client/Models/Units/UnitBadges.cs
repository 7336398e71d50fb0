using System.Globalization;
using Client.Framework.Widgets;
using Systems.Counters;
using Systems.Counters.Core;

namespace Client.Models;

public static class UnitBadges
{
    /// <summary>Marks a unit once when an upgrade becomes possible; the hub clears it.</summary>
    public static ICounterId Availability(int unitId) => CounterCreator.Builder
        .AddNode(nameof(CounterNodeId.Availbility))
        .AddNode(nameof(CounterNodeId.Unit))
        .AddNode(unitId.ToString(CultureInfo.InvariantCulture))
        .Build();
}
