using System.Collections.Concurrent;
using Engine.Storage;
using Simulation;

namespace Harness;

/// <summary>A saved state and the time, in Unix seconds, at which its player comes back.</summary>
public sealed record SavedGame(string State, long Time)
{
    private const int Morning = 9 * 3600;
    private const int LateDays = 60;

    internal static readonly string[] Servers = ["Prod", "Dev"];

    private static readonly ConcurrentDictionary<NamedPlayer, SavedGame> Played = new();

    public static SavedGame Of(NamedPlayer player) => Played.GetOrAdd(player, Play);

    /// <summary>Returns what a player has on first setting out to the stage with this art id; null if this player never comes so far.</summary>
    public static SavedGame? Before(string stage, int seed)
    {
        var design = DesignArchive.Read("en");
        var arrival = Arrival.Grow(design, seed, stage).Find(arrival => arrival.Stage.OrvanId == stage);
        if (arrival == null)
        {
            return null;
        }

        // The hall's script would enter an opening stage.
        var saved = new SavedGame(arrival.State, arrival.Time);
        return arrival.Stage.Repeatable ? saved.After(design, VisitHall) : saved;
    }

    /// <summary>Returns this game after the commands that <paramref name="prepare"/> sends.</summary>
    public SavedGame After(byte[] design, Action<ContentGame> prepare)
    {
        var game = new ContentGame(design, seed: 1, State);
        game.Clock.Now = Time;
        prepare(game);
        return new SavedGame(game.Save(), game.Clock.Now);
    }

    /// <summary>Writes what the game stores for a player. A new one has no state yet.</summary>
    public void WriteTo(PreferenceStore preferences, bool hasAcceptedTerms = true)
    {
        if (State != ContentHost.NewPlayer)
        {
            Array.ForEach(Servers, server => preferences.SetText("state" + server, State));
        }

        preferences.SetNumber("terms_1", hasAcceptedTerms ? 1 : 0);
    }

    private static SavedGame Play(NamedPlayer named)
    {
        if (named == NamedPlayer.New)
        {
            return new SavedGame(ContentHost.NewPlayer, new ContentHost.MovingClock().Now + Morning);
        }

        var player = new Player(DesignArchive.Read("en"), seed: 1);
        while (named == NamedPlayer.Beginner && player.FindStage() is { Repeatable: false } opening)
        {
            player.Walk(opening.Id);
        }

        while (named == NamedPlayer.Midgame && !player.HasWonTemples)
        {
            player.PlayDay();
        }

        for (var day = 0; named == NamedPlayer.Late && day < LateDays; day++)
        {
            player.PlayDay();
        }

        VisitHall(player.Game);
        return new SavedGame(player.Game.Save(), player.Game.Clock.Now + Morning);
    }

    /// <summary>Ends the hall's pending talks and lessons, of which it plays one at each visit.</summary>
    private static void VisitHall(ContentGame game)
    {
        for (var visit = 0; visit < 10; visit++)
        {
            game.Send(commands => commands.ActivationWindow("window_lobby"));
        }
    }
}
