/*
 * Checks that the content refers to the impact kinds the client carries out, and that some of them
 * work in a running offscreen game. The arena tests hang impacts on the arrival of a foe, so
 * nothing happens until Begin starts the fight; they then step or wait until the effect is due.
 * The reminder test needs no battle and sends its impact as a command.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using Client.Personages;
using Client.Tests.Personages;
using Engine.Canvas;
using Harness;
using RiziVuder.Data;
using SkiaSharp;
using static Client.Tests.Battle.Arena;

namespace Client.Tests.Battle;

/// <summary>The impacts that the client executes for design scripts.</summary>
public class ClientImpactTests
{
    private const int Sootling = 2001, Heron = 2007, Pagehulk = 2008;

    [Fact]
    public void TheContentUsesEveryClientImpact()
    {
        HashSet<ImpactType> clientImpacts =
        [
            ImpactType.ImpCutScene, ImpactType.ImpNotifyOffer, ImpactType.ImpNotifyGacha, ImpactType.ImpRating,
            ImpactType.ImpPushRequest, ImpactType.ImpPushOn, ImpactType.ImpPushOff,
            ImpactType.ImpMoveTeam, ImpactType.ImpCompleteStage, ImpactType.ImpActivateInteractive, ImpactType.ImpBubbleIntObject,
            ImpactType.ImpBubble, ImpactType.ImpShake, ImpactType.ImpChangeMusic, ImpactType.ImpSoundControl,
            ImpactType.UnitImpBubble, ImpactType.UnitImpColorFilter, ImpactType.UnitImpAnimState, ImpactType.ImpUnitInit,
        ];
        HashSet<ImpactType> used = [];
        // The callback fills the set from the design while the game starts, so the set must exist
        // before this line and be read after it.
        using var game = OffscreenGame.Start(new(NamedPlayer.Beginner) { PrepareDesign = design => used.UnionWith(ListKinds(design)) });

        Assert.Empty(clientImpacts.Except(used));

        // Descends through objects only, so a kind inside a JSON array is not seen. An object with
        // template_id 5 that holds another with template_id 7 yields both 5 and 7.
        static IEnumerable<ImpactType> ListKinds(JsonNode? node) => node is JsonObject record
            ? record.SelectMany(field => field.Key == "template_id" ? [(ImpactType)(int)field.Value!] : ListKinds(field.Value))
            : [];
    }

    [Fact]
    public void TheTestScriptForRemindersAsksThePlayer()
    {
        const int Reminders = 1931;
        using var player = TestPlayer.Start(new(NamedPlayer.Midgame));

        player.Game.Loop.Enter(() => player.Game.Logic.Commands.CheatExecuteImpact(Reminders));

        player.WaitFor(HardCodeIds.PushRequestTitle);
    }

    /// <summary>A foe changes its pose two frames after the fight has begun.</summary>
    [Fact]
    public void AReloadEndsWhatStillWaitsOnTheStage()
    {
        using var arena = new Arena([Blade], _ => [Attack(Mob(Pagehulk, 1, onArrival: Impact(ImpactType.UnitImpAnimState, ("state", 1))))]);
        arena.Begin();
        arena.Player.WaitUntil(() => arena.Game.Log.Count("StartBattle") > 0, "the fight");
        // Only one of the two frames passes here, so the pose change is still pending when the
        // reload comes. The test asserts nothing itself and fails through an exception.
        arena.Game.Step();

        arena.Game.Reload();
    }

    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(1024, 768)]
    public void AFoeIsTintedChangesItsPoseAndSpeaksWithinTheScreen(int width, int height)
    {
        const string Phrase = "A phrase that is long enough to fill the whole width of a bubble, and a second line too.";
        var script = Script(
            Impact(ImpactType.UnitImpColorFilter, ("color", "#9FE0FF")),
            Impact(ImpactType.UnitImpAnimState, ("state", 1)),
            Impact(ImpactType.UnitImpBubble, ("phrase", Phrase)));
        // The foes take places 1 to 3. Each gets its own clone of the script, because a JsonNode
        // can have only one parent.
        using var arena = new Arena([Blade], _ =>
        [
            Attack([.. new[] { Sootling, Heron, Pagehulk }.Select((mob, index) => Mob(mob, index + 1, onArrival: script.DeepClone()))]),
        ], size: new Vector2(width, height));

        arena.Begin();
        arena.Player.WaitFor(Phrase);
        arena.Player.Wait(0.5);

        var view = arena.Game.Loop.Screen.MainCamera!.View;
        Assert.All(Mobs, mob =>
        {
            Assert.Equal(SKColor.Parse("#9FE0FF"), mob.Figure().Color);
            Assert.Equal(1, mob.Object.Get<MobData>()!.OrvanAnimator.GetFloat(Engine.Animation.Animator.StateParameter));
            var bubble = mob.Object.GetAllInChildren<RectTransform>().Single(part => part.Object.Name == "phrase");
            // The corners go from the bubble's own space to world space, where the camera's view
            // is measured.
            Assert.All([bubble.Box.Min, bubble.Box.Max], corner => Assert.True(view.Contains(bubble.ToWorld(new Vector3(corner, 0)).AsVector2())));
        });
    }
}
