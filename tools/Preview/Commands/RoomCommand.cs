using System.Globalization;
using Harness;

namespace Preview.Commands;

/// <summary>Starts a run and draws a room with the team, its things and the HUD.</summary>
internal sealed class RoomCommand : IPreviewCommand
{
    public string Name => "room";

    public string Usage => "STAGE-ID [ROOM-ID] [--time SECONDS]: the stage's first room, or the one named";

    public int Run(PreviewArguments arguments)
    {
        if (arguments.Words.Count is not (1 or 2))
        {
            Console.Error.WriteLine($"{Name} {Usage}");
            return 1;
        }

        var ids = arguments.Words.Select(word => int.Parse(word, CultureInfo.InvariantCulture)).ToList();
        using var game = arguments.StartGame(downloadsBundles: true);
        game.EnterStage(ids[0]);
        if (ids is [_, var roomId])
        {
            game.EnterRoom(roomId);
        }

        game.Run(arguments.Number("time", 2));
        PreviewStage.Save(game, arguments.Output);
        return 0;
    }
}
