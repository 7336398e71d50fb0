using System.Text.RegularExpressions;
using Client.Battle;
using Client.Personages;
using Engine.Canvas;
using Engine.Objects;
using Harness;

namespace Client.Tests.Battle;

/// <summary>Reads the battle's widgets and compares them with the saved state.</summary>
internal static class BattleScreen
{
    private const int MaxPortraits = 8, MaxStackSheets = 3;

    /// <summary>Checks figures, bars, buff icons, mana and the portraits of the turn order. All result frames must have been played.</summary>
    public static void AssertShows(TestPlayer player, SavedBattle saved)
    {
        Assert.Equal(saved.Members.Keys.Order(), Fighter.Members.Select(member => member.GetId()!.Value).Order());
        foreach (var figure in Fighter.Members)
        {
            var member = saved.Members[figure.GetId()!.Value];
            var bar = ReadBar(figure, member.MaxHealth);
            var health = bar.Limit(member.Health);
            Assert.True(health == bar.Front || health == bar.Back, $"{figure.Object.Name} has {member.Health} of {member.MaxHealth} and shows {bar}");
            Assert.True(bar.Front == bar.Back || CanBeHit(figure), $"{figure.Object.Name} shows a preview, but cannot be chosen");
            Assert.Equal(ListExpectedIcons(player.Game, member).Order(), ReadBuffIcons(figure).Order());

            // An attacker hides its overlay until it is back in its place.
            Assert.True(figure.RequireModule<IAbilityModule>().IsPlaying || bar.IsVisible, $"The bar of {figure.Object.Name} is hidden");
        }

        // A defeat hides the HUD.
        if (Fighter.Members.Exists(member => member is AbstractUnit))
        {
            Assert.StartsWith($"{saved.Mana}/", player.TextOf(Assert.Single(player.Sight.Find("mana/value"))));
        }

        if (!saved.IsRunning)
        {
            return;
        }

        // The header counts the foes of later waves too, and says how many those are.
        var waiting = player.Sight.Find("waiting/label") is [var label] ? ReadNumber(label) : 0;
        Assert.Equal(ReadNumber(Assert.Single(player.Sight.Find("header/title"))), Fighter.Members.Count(member => member is AbstractMob) + waiting);

        var queue = Arena.Battle.Initiative.Queue;
        Assert.Equal(saved.Members.Keys.Order(), queue.Select(entry => entry.id).Order());
        Assert.Equal(
            queue.Take(MaxPortraits).Select(PortraitName),
            player.Sight.Find("strip/turn").Select(ReadPortrait));

        // With the smaller portraits of those who act again before others, the strip is the order of the next turns.
        var strip = player.Sight.Find("strip")[0].Children.Where(icon => icon.IsActive).Select(ReadPortrait).ToList();
        Assert.Equal(Arena.Battle.Initiative.GetNextTurns(strip.Count).Select(PortraitName), strip);

        int ReadNumber(SceneObject text) => int.Parse(Regex.Match(player.TextOf(text), @"\d+").Value);

        static string PortraitName((int id, bool isUnit) member) =>
            Fighter.Members.WithId(member.id)!.RequireModule<IParametersModule>().OrvanId + "_initiative";
    }

    /// <summary>Returns the name of the picture in an icon of the turn order.</summary>
    public static string ReadPortrait(SceneObject icon) => icon.Children[3].GetInChildren<Image>()!.Picture!.Name;

    public static Bar ReadBar(AbstractPersonage figure, int maxHealth)
    {
        var segments = FindCopies(figure, "segment");
        var pointsPerSegment = maxHealth / segments.Count;
        return new(Points(layer: 1), Points(layer: 0), pointsPerSegment * segments.Count, segments[0].IsActiveInHierarchy);

        int Points(int layer) => (int)MathF.Round(segments.Sum(segment => segment.Children[layer].Get<Image>()!.FillAmount) * pointsPerSegment);
    }

    /// <summary>Returns whether the figure has a mark of its own, or there is a ring around a whole side.</summary>
    private static bool CanBeHit(AbstractPersonage figure) =>
        Fighter.Targets.Exists(target => target == figure.Object || target.Get<AbstractPersonage>() == null);

    private static IEnumerable<(string Picture, int Sheets)> ListExpectedIcons(OffscreenGame game, SavedBattle.Member member) =>
        from entry in member.Buffs
        let buff = game.Logic.Static.BattleStatic.Buffs[entry.Key]
        where !buff.Hidden
        select ($"{buff.OrvanId}_icon", buff.HiddenNumber ? 1 : Math.Clamp(entry.Value, 1, MaxStackSheets));

    private static IEnumerable<(string Picture, int Sheets)> ReadBuffIcons(AbstractPersonage figure) => FindCopies(figure, "buff")
        .Select(icon => icon.Children[0].GetAllInChildren<Image>(includeInactive: true))
        .Select(sheets => (sheets[0].Picture!.Name, sheets.Count));

    // The template that the copies were made from is inactive.
    private static List<SceneObject> FindCopies(AbstractPersonage figure, string name) =>
    [
        .. figure.Object.GetAllInChildren<RectTransform>(includeInactive: true).Select(part => part.Object).Where(part => part.Name == name && part.IsActive),
    ];

    /// <summary>A health bar in points. During a preview the front is the smaller and the back the larger of the two health values.</summary>
    /// <param name="Capacity">The points that fill the bar; the segments are equal, so this can be slightly below the maximum health.</param>
    public readonly record struct Bar(int Front, int Back, int Capacity, bool IsVisible)
    {
        public int Limit(int health) => Math.Min(health, Capacity);
    }
}
