using System.Text.Json.Nodes;
using Client.Hud;
using Client.Personages;
using Engine.Canvas;
using Engine.Objects;
using Harness;
using RiziVuder.Data;
using static Client.Tests.Hud.PaperWindRun;

namespace Client.Tests.Hud;

public class OverlayTests
{
    private static PersonageUIData Parts => Team[0].Object.GetInChildren<PersonageUIData>()!;

    private static IPersonageUIModel Overlay => Team[0].RequireModule<IPersonageUIModel>();

    [Fact]
    public void ChangesOfHealthFloatUpAndAKillingPreviewIsMarked()
    {
        using var player = Start();
        var health = Team[0].RequireModule<IHealthModule>().CurrentHealth;
        player.Game.Loop.Enter(() => Array.ForEach([-25, 25, 0], Overlay.UpdateHealth));
        player.Wait(0.2);
        Assert.All(["25", "+25", "battle_miss"], text => Assert.True(player.Sees(text), text));
        player.Wait(2);
        Assert.Empty(Parts.Health.HealthChangePrefab.Parent!.Children);

        foreach (var (preview, kills) in new[] { (-health, true), (1 - health, false) })
        {
            player.Game.Loop.Enter(() => Overlay.UpdatePrecalculateHealth(preview));
            Assert.Equal(kills, Parts.Health.PrecalculateDeathIcon.IsActive);
        }
    }

    [Fact]
    public void TheBarGetsNewSegmentsWhenTheMaximumCrossesAStep()
    {
        // A step for every four points of health, so that one level crosses a step.
        var steps = Enumerable.Range(1, 60).Reverse().Select((count, index) =>
            KeyValuePair.Create<string, JsonNode?>($"{index}", new JsonObject { ["Hp"] = count * 4, ["segments"] = count }));
        using var player = Start(new(NamedPlayer.Beginner) { PrepareDesign = design => design["player_settings"]!["hp_segments"] = new JsonObject(steps) });
        var before = CountSegments();
        player.Send(commands => commands.AddPlayerExp(1000)); // a traveller can't outgrow the player
        player.Send(commands => commands.UnitUpgrateLevel(Vetta));
        player.Game.Loop.Enter(() => Overlay.ChangeMode(battle: false));
        Assert.True(CountSegments() > before);

        static int CountSegments() => Parts.Health.HealthSegmentPrefab.Parent!.Children.Count(child => child.Name == "segment");
    }

    [Fact]
    public void ASecondPhraseReplacesTheFirstAndRestartsItsTime()
    {
        using var player = Start();
        player.Game.Loop.Enter(() => Overlay.ShowBubble("First"));
        player.Wait(2);
        player.Game.Loop.Enter(() => Overlay.ShowBubble("Second"));
        player.Wait(2.5);
        Assert.Equal((false, true), (player.Sees("First"), player.Sees("Second")));
        player.Wait(1.2);
        Assert.False(player.Sees("Second"));
    }

    [Fact]
    public void BuffsFanOutByInfluenceAndTheNinthWaitsForAFreeIcon()
    {
        using var player = Start();
        player.Game.Loop.Enter(() =>
        {
            var buffs = new ScriptedBuffs(Parts.Buffs);
            buffs.Set("mend", InfluenceBuffType.Positive, 5);
            buffs.Set("torn", InfluenceBuffType.Negative, 0);
            buffs.Set("knot", InfluenceBuffType.Neitral, 2);
            Assert.Equal("torn knot*2 mend*3", DescribeIcons());

            buffs.Set("mend", InfluenceBuffType.Positive, 1);
            Array.ForEach(["aim", "cover", "courage", "taunt", "hidden"], icon => buffs.Set(icon, InfluenceBuffType.Positive, 2));
            buffs.Set("damp", InfluenceBuffType.Negative, 1);
            buffs.Set("damp", InfluenceBuffType.Negative, 2);
            Assert.Equal("torn+1 knot*2 mend aim*2 cover*2 courage*2 taunt*2 hidden*2", DescribeIcons());

            buffs.Remove("cover");
            Assert.Equal("damp*2 torn knot*2 mend aim*2 courage*2 taunt*2 hidden*2", DescribeIcons());
        });
    }

    // From left to right: the picture, "*" its sheets, "+" the buffs that it counts.
    private static string DescribeIcons() => string.Join(' ', Parts.Buffs.Container.Object.Children
        .Where(child => child.Name == "buff")
        .OrderBy(icon => icon.Transform.LocalPosition.X)
        .Select(DescribeIcon));

    private static string DescribeIcon(SceneObject icon)
    {
        var sheets = icon.GetAllInChildren<Image>();
        var count = icon.GetInChildren<TextLabel>()?.Text;
        return sheets[0].Picture!.Name.Replace("_icon", "") + (sheets.Count > 1 ? $"*{sheets.Count}" : "") + (count == null ? "" : $"+{count}");
    }

    /// <summary>No fight of the content lays nine buffs on one character.</summary>
    private sealed class ScriptedBuffs : IBuffsModel
    {
        private readonly List<string> _icons = [];
        private readonly OrderedDictionary<int, (string? icon, int stack, InfluenceBuffType influence)> _buffs = [];
        private readonly BuffsPresenter _presenter;

        public ScriptedBuffs(PersonageUIData.BuffsData uiData) => _presenter = new BuffsPresenter(this, uiData);

        public void Set(string icon, InfluenceBuffType influence, int stack)
        {
            var isNew = !_icons.Contains(icon);
            _icons.Add(icon);
            _buffs[_icons.IndexOf(icon)] = (icon, stack, influence);
            _presenter.UpdateView(BuffsPresenter.StateType.Update, _icons.IndexOf(icon), isNew ? BuffChangeType.Add : BuffChangeType.Change);
        }

        public void Remove(string icon)
        {
            _buffs.Remove(_icons.IndexOf(icon));
            _presenter.UpdateView(BuffsPresenter.StateType.Update, _icons.IndexOf(icon), BuffChangeType.Remove);
        }

        public (string? icon, int stack, InfluenceBuffType influence) GetBuff(int id) => _buffs[id];

        public string? GetBuffTitle(int id) => _buffs[id].icon;

        public int GetCountBuffs(InfluenceBuffType influence) => _buffs.Values.Count(buff => buff.influence == influence);

        public int GetCountBuffs() => _buffs.Count;

        public IEnumerable<int> GetBuffIds() => _buffs.Keys;

        public void ChangeVisible(bool show) => throw new NotSupportedException();

        public void Update(Client.Battle.IBuffBattleData buffData) => throw new NotSupportedException();
    }
}
