using Logic.Tests.State;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using Simulation;
using Simulation.Battles;

namespace Content.Tests;

public class BattleTests
{
    private static readonly byte[] Design = DesignArchive.Read("en");

    /// <summary>Any error in the log fails the battle, too.</summary>
    [Fact]
    public void ThousandRandomBattlesAllEnd()
    {
        var player = new BattlePlayer(Design, seed: 1, hasSandbox: true);
        var random = new Random(1);
        var results = new HashSet<BattleStatus>();
        for (var battle = 0; battle < 1000; battle++)
        {
            results.Add(player.Play(() =>
            {
                if (random.Next(4) > 0)
                {
                    return;
                }

                player.Preview();
                if (random.Next(30) == 0)
                {
                    Assert.Equal(Describe(player.State), Describe(player.Sandbox));
                }
            }));
        }

        Assert.Contains(BattleStatus.Lose, results);
        Assert.Contains(BattleStatus.Win, results);
    }

    [Fact]
    public void SameSeedAndCommandsGiveTheSameHash()
    {
        Assert.Equal(Play(hasSandbox: false), Play(hasSandbox: true));

        static (int, ulong) Play(bool hasSandbox)
        {
            var player = new BattlePlayer(Design, seed: 7, hasSandbox);
            for (var battle = 0; battle < 20; battle++)
            {
                player.Play(hasSandbox ? player.Preview : null);
            }

            return (player.Turns, player.Checksum);
        }
    }

    private static string Describe(object state) => RandomPlay.Describe(state, typeof(IStateAreas));
}
