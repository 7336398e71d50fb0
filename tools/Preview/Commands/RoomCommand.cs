/*
 * Reads one or two leading numbers as a stage and a room, checks them against the game's data,
 * enters there and saves what is seen. The remaining words are steps for the player, taken only
 * once the stage is ready.
 */
using System.Globalization;
using Harness;

namespace Preview.Commands;

/// <summary>Starts a run, plays some steps in a room and draws it with the team, its things and the HUD.</summary>
internal sealed class RoomCommand : IPreviewCommand
{
    public string Name => "room";

    public string Usage => $"STAGE-ID [ROOM-ID] {Steps.Usage} [--time SECONDS] [--frames COUNT]: the stage's first room, or the one named";

    public int Run(PreviewArguments arguments)
    {
        // Reading stops at the first word that is not all digits, so the steps must come after the
        // numbers.
        var ids = arguments.Words.TakeWhile(word => word.All(char.IsAsciiDigit)).Select(word => int.Parse(word, CultureInfo.InvariantCulture)).ToList();
        if (ids.Count is not (1 or 2))
        {
            Console.Error.WriteLine($"{Name} {Usage}");
            return 1;
        }

        using var player = new TestPlayer(arguments.StartGame(downloadsBundles: true));
        var game = player.Game;
        var world = game.Logic.Static.ExplorerStatic;
        // An unknown room has a null StageId, which differs from any number, so this also refuses
        // rooms that do not exist as well as those of another stage.
        if (!world.Stages.ContainsKey(ids[0]) || (ids.Count == 2 && world.Rooms.GetValueOrDefault(ids[1])?.StageId != ids[0]))
        {
            Console.Error.WriteLine("There is no such room. The stages and their rooms are:");
            foreach (var stage in world.Rooms.Values.GroupBy(room => room.StageId))
            {
                Console.Error.WriteLine($"  {stage.Key} {world.Stages[stage.Key].OrvanId}: {string.Join(", ", stage.Select(room => $"{room.Id} {room.OrvanId}"))}");
            }

            return 1;
        }

        game.EnterStage(ids[0]);
        if (ids is [_, var roomId])
        {
            game.EnterRoom(roomId);
        }

        // Without steps there is no wait for the stage here; the picture is taken straight from
        // where the run stands.
        if (arguments.Words.Count > ids.Count)
        {
            new StageWalker(player).WaitForStage();
            Steps.Take(player, arguments.Words.Skip(ids.Count));
        }

        PreviewStage.Save(player, arguments, seconds: 2);
        return 0;
    }
}
