using Content.Tests.Battles;

namespace Content.Tests.Play;

public class PlayTests
{
    private static readonly byte[] Design = DesignArchive.Read("en");

    [Fact]
    public void ANewPlayerComesThroughTheFirstZone()
    {
        var player = new Player(Design);
        for (var day = 0; day < 3; day++)
        {
            player.PlayDay();
            TestContext.Current.TestOutputHelper!.WriteLine(Report(player));
        }
    }

    private static string Report(Player player) =>
        $"level {player.Game.Rules.PlayerAccessor.State.Level} exp {player.Game.Rules.PlayerAccessor.State.Exp} walks {player.Walks} lost {player.LostWalks} commands {player.Game.Commands} "
        + "stars " + string.Join(' ', player.Stages.Select(stage => $"{stage.Id}:{player.Game.Count("goal", stage.Id)}+{player.CountStars(stage.Id)}"))
        + " money " + string.Join(' ', player.Game.Rules.ScorersAccessor.Static.Moneys.Values.Take(4).Select(money => player.Game.Count(money.ScorerId)))
        + " units " + string.Join(' ', player.Game.Rules.UnitsAccessor.State.Units.Select(unit => $"{unit.Id}:{unit.Level}/{unit.Stars}/{unit.EquipmentStars}"));
}
