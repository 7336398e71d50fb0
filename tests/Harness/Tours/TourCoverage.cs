/*
 * Starts with the model of each window in the view paths as unseen, and learns the expected rooms
 * when a route starts a game. Each stop then strikes off the models of the visible windows and
 * marks the room on stage; what remains becomes the fault lines. The sets last as long as the
 * tour, so stops made in different games add up.
 */
using Client.Framework.Windows;
using Client.Screens;
using RiziVuder.Logic.Static;

namespace Harness.Tours;

/// <summary>Keeps track of the windows and rooms that a tour has yet to stop at.</summary>
public sealed class TourCoverage
{
    private readonly HashSet<Type> _unseenWindows = [.. new ViewPaths().Paths.Keys];
    private readonly Dictionary<int, string> _rooms = [];
    private readonly HashSet<int> _seenRooms = [];

    public IEnumerable<string> FindGaps() =>
    [
        .. _unseenWindows.Select(model => $"No stop shows the window of {model.Name}"),
        .. _rooms.Where(room => !_seenRooms.Contains(room.Key)).Select(room => $"No stop shows room {room.Key} ({room.Value})"),
    ];

    internal void ExpectRooms(IExplorerStatic design)
    {
        foreach (var room in design.Rooms.Values)
        {
            // Keyed by id, so a second game with the same rooms overwrites entries instead of
            // adding to them.
            _rooms[room.Id] = room.OrvanId!;
        }
    }

    internal void Record(TestPlayer player)
    {
        var sight = player.Sight;
        foreach (var view in sight.Objects.Where(one => one.Get<IWindow>() != null && sight.IsVisible(one)))
        {
            // Some views name an interface of their model.
            _unseenWindows.RemoveWhere(ModelOf(view.Get<IWindow>()!.GetType()).IsAssignableFrom);
        }

        if (StageWalker.IsOnStage && player.Game.Logic.State.ExplorerState.IsRun.Value)
        {
            var stageId = player.Game.Logic.State.ExplorerState.StageId.Value;
            var rooms = player.Game.Logic.Static.ExplorerStatic.Rooms.Values;
            _seenRooms.Add(rooms.First(room => room.StageId == stageId && room.OrvanId == StageWalker.Room).Id);
        }
    }

    /// <summary>
    /// Climbs the base types to the closed BaseView&lt;&gt;, whose argument is the model. A view
    /// needs such a base, or the climb ends at null.
    /// </summary>
    private static Type ModelOf(Type view) =>
        view.IsGenericType && view.GetGenericTypeDefinition() == typeof(BaseView<>) ? view.GenericTypeArguments[0] : ModelOf(view.BaseType!);
}
