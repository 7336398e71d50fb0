using RiziVuder.Data;
using Simulation;
using Simulation.Fighters;

namespace Content.Tests;

public class FighterTests
{
    private const int Runs = 5;

    /// <summary>Holds at any balance: whether random moves lose the battles before the first master or only bleed in them.</summary>
    [Fact]
    public void ThinkingAheadBringsTheTeamToTheFirstMasterInBetterHealthThanRandomMoves()
    {
        var design = DesignArchive.Read("en");
        var player = new Player(design, seed: 1);
        var objects = player.Game.Rules.ExplorerAccessor.Objects.Values;
        var rooms = player.Game.Rules.ExplorerAccessor.Rooms;
        var stage = objects.Where(thing => thing.IconType == IconType.Boss).Min(thing => rooms[thing.RoomId].StageId);
        string? arrival = null;
        player.SettingOut += next => arrival ??= next == stage ? player.Game.Save() : null;
        while (arrival == null)
        {
            player.PlayDay();
        }

        Assert.True(Play(seed => new ThinkingFighter(new Random(seed))) > Play(seed => new RandomFighter(new Random(seed))));

        double Play(Func<int, IFighter> createFighter) => Enumerable.Range(1, Runs).Sum(seed =>
        {
            var walk = new Walk(new ContentGame(design, seed, arrival), stage, isCurious: false, createFighter(seed));
            walk.Play();
            return walk.Fights.Sum(fight => fight.HealthLeft);
        });
    }
}
