/*
 * Plays battles in an Arena whose design data a test alters first: abilities, mobs and buffs are
 * JSON records, and Script, Impact, Hurt, Buff and the helpers at the end of the class build the
 * impacts put into them. A test then begins the battle, lets the Fighter wait for the player's
 * turn, strikes and waits again; WaitForTurn returns false once the battle is over. Outcomes are
 * read from the logic's state or its save, and from the figures, effects and texts on the screen.
 */
using System.Text.Json.Nodes;
using Client.Battle;
using Client.Personages;
using Client.Scenes;
using Client.Tests.Personages;
using Client.Tests.Screens.Meta;
using CoreGameplay;
using Engine.Animation;
using Engine.Graphics;
using Harness;
using RiziVuder.Data;
using static Client.Tests.Battle.Arena;

namespace Client.Tests.Battle;

/// <summary>Turns that take an unusual path must still close exactly once, with all their frames played.</summary>
public class TurnTests
{
    private const int Sootling = 2001, Poke = 20011, Crab = 2002, Dog = 2003, Pagehulk = 2008, QuickCut = 19011, ShieldBash = 19021;
    private const int Taunt = 503, Stun = 508, Invisible = 509;
    /// <summary>
    /// As hit points, enough to outlast the blows of a test, so that the battle doesn't end early;
    /// as damage, enough to kill a member with ordinary health.
    /// </summary>
    private const int Tough = 3000;

    /// <summary>
    /// These names are also the cases of the switch in the test below. The ones without an arm of
    /// their own, "has no animation" and "acts after its turn-over", share the last arm: a delay of
    /// 1.1 and then a hit. A new name without an arm would get that script too.
    /// </summary>
    public static TheoryData<string> OddAbilities => ["turns over twice", "turns over late", "has no animation", "hurts its owner", "acts after its turn-over"];

    [Theory]
    [MemberData(nameof(OddAbilities))]
    public void AnOddAbilityClosesItsTurnExactlyOnce(string oddity)
    {
        using var arena = new Arena([Guard], design =>
        {
            var ability = design["abilities"]![$"{Poke}"]!.AsObject();
            // A JsonNode can have only one parent, so the ability's own impact is cloned before it
            // goes into the new script. It stays first, and the oddity follows the regular blow
            // and turn-over.
            ability["impact_unit"] = Script(ability["impact_unit"]!.DeepClone(), oddity switch
            {
                "turns over twice" => Frame(0.9),
                "turns over late" => Script(Frame(1.6), Frame(1.9)),
                "hurts its owner" => Script(Hurt(1), Frame(1.0), Hurt(1)),
                _ => Script(Impact(ImpactType.ImpDelay, ("value", Number(1.1))), Hurt(2)),
            });
            if (oddity == "has no animation")
            {
                ability.Remove("orvan_id");
            }

            design["mobs"]![$"{Sootling}"]!["hp_max"] = Number(Tough);
            return [Attack(Mob(Sootling, 1))];
        });
        arena.Begin();
        arena.Fighter.WaitForTurn();
        var home = Mobs[0].Transform.Position;
        var battle = arena.Game.Logic.State.BattleState.Data.Value!;
        var (guard, sootling) = (battle.Allies[Guard].Initiative.Value!.Value, battle.Enemies[0].Initiative.Value!.Value);

        for (var turn = 1; turn <= 4; turn++)
        {
            arena.AssertScreenShowsState();
            Assert.Equal(home, Mobs[0].Transform.Position);
            // The guard's turn number n comes at n times its initiative, and by then the mob has
            // acted once per interval of its own. The 0.5 settles a tie in favour of the guard:
            // with 80 for both, turn 1 gives 79.5 / 80 = 0 blows and turn 2 gives 159.5 / 80 = 1.
            // A turn closed twice or not at all would upset this count.
            Assert.Equal((int)(((turn * (int)guard) - 0.5) / (int)sootling), battle.Enemies[0].Abilities[Poke].CountBattle.Value);
            arena.Fighter.Strike(Mobs[0].Object);
            arena.Fighter.WaitForTurn();
        }
    }

    /// <summary>
    /// The mob's initiative of 1 makes it act before the guard. Its script plays a frame that keeps
    /// the turn open, kills its owner with 6000 damage and only then runs the regular impact, so
    /// the turn-over belongs to a dead mob. If it were lost, the guard's turn would not come. One
    /// foe of two is then left, the crab of the second wave.
    /// </summary>
    [Fact]
    public void AMobThatDiesInItsOwnAbilityStillPlaysItsLaterFrames()
    {
        using var arena = new Arena([Guard], design =>
        {
            var ability = design["abilities"]![$"{Poke}"]!;
            ability["impact_unit"] = Script(Frame(0.2, turnsOver: false), Hurt(Tough * 2), ability["impact_unit"]!.DeepClone());
            design["mobs"]![$"{Sootling}"]!["initiative"] = Number(1);
            return [Attack(Mob(Sootling, 1), Mob(Crab, 2, wave: 2))];
        });

        arena.Begin();
        arena.Fighter.WaitForTurn();

        arena.AssertScreenShowsState();
        Assert.Equal((1, 2), Arena.Battle.GetBattleMobs());
    }

    /// <summary>
    /// Aimed at all enemies, the melee ability has no single target to run to. The crabs must still
    /// lose exactly 7 each, so the hit is neither skipped nor applied twice, and the referee must
    /// have checked one unit turn.
    /// </summary>
    [Fact]
    public void AMeleeAbilityWithoutATargetAppliesItsResultsAndClosesTheTurn()
    {
        using var arena = new Arena([Blade], design =>
        {
            var ability = design["abilities"]![$"{QuickCut}"]!;
            ability["activation"]!["target"] = (int)TargetActivationType.AllEnemies;
            ability["impact_unit"] = Script(Frame(0.5), ForOpponents(Hurt(7)));
            return [Attack(Mob(Crab, 1), Mob(Crab, 2))];
        });
        using var referee = new BattleReferee(arena.Player);
        arena.Begin();
        arena.Fighter.WaitForTurn();

        arena.Fighter.Strike(Fighter.Targets[0]);
        arena.Fighter.WaitForTurn();

        Assert.Equal(1, referee.CheckedUnitTurns);
        Assert.All(Mobs.Select(mob => mob.RequireModule<IHealthModule>()), health => Assert.Equal(health.MaxHealth - 7, health.CurrentHealth));
    }

    [Fact]
    public void APassiveThatItsFigureLacksIsReportedAndLaterPassivesStillPlay()
    {
        const int OldOak = 19024, Warmth = 19034, Mend = 502;
        using var arena = new Arena([Guard, Healer], design =>
        {
            // A figure gets a non-passive ability only if it is usable before the opening; the first passive makes this one usable.
            var ability = design["abilities"]![$"{Warmth}"]!;
            ability["params"]!["mode"] = (int)AbilityType.Ultimate;
            ability["actable"] = new JsonObject
            {
                ["template_id"] = (int)ConditionType.CondUnitHp,
                ["operator"] = (int)OperatorType.Less,
                ["value"] = Number(100),
            };
            // OldOak is made the trigger: it gets the activation of Warmth, loses the condition
            // that could hold it back, and takes one health point, so that the condition of Warmth
            // comes true during the opening, after the figures have been given their abilities.
            var first = design["abilities"]![$"{OldOak}"]!.AsObject();
            first["activation"] = ability["activation"]!.DeepClone();
            first.Remove("actable");
            first["impact_unit"] = ChangeHealth(-1);
            return [Attack(Mob(Dog, 1))];
        });
        // Announced before Begin, because the message appears during the opening. The count below
        // then shows that it was really logged, and not merely allowed.
        arena.Game.Log.Expect($"when processing passives, the ability [{Warmth}] was not found");

        arena.Begin();
        arena.Fighter.WaitForTurn();

        // The save shows that the logic applied the passives on both sides: Mend on the guard and
        // Taunt on the dog, the first mob, whose id is 0.
        var members = SavedBattle.Read(arena.Game).Members;
        Assert.NotEqual(0, arena.Game.Log.Count("when processing passives"));
        Assert.Contains(Mend, members[Guard].Buffs.Keys);
        Assert.Contains(Taunt, members[0].Buffs.Keys);
        arena.AssertScreenShowsState();
    }

    /// <summary>
    /// The cat has one hit point, so the regular blow kills it and the extra hit after the frame at
    /// 1.6 meets a figure that is already fading. The crab keeps the battle going. Without its
    /// actable condition the counter-attack is free to answer, and it must do so once, not once per
    /// hit.
    /// </summary>
    [Fact]
    public void AMobHitAgainWhileDyingFadesOnceAndItsDeathPassivePlays()
    {
        const int Cat = 2011, CounterAttack = 20114;
        using var arena = new Arena([Guard], design =>
        {
            var blow = design["abilities"]![$"{ShieldBash}"]!;
            blow["impact_unit"] = Script(blow["impact_unit"]!.DeepClone(), Frame(1.6, turnsOver: false), ForTarget(Hurt(1)));
            design["abilities"]![$"{CounterAttack}"]!.AsObject().Remove("actable");
            design["mobs"]![$"{Cat}"]!["hp_max"] = Number(1);
            design["mobs"]![$"{Crab}"]!["hp_max"] = Number(Tough);
            return [Attack(Mob(Cat, 1), Mob(Crab, 2))];
        });
        using var referee = new BattleReferee(arena.Player);
        arena.Begin();
        arena.Fighter.WaitForTurn();
        // Taken before the blow, since the fallen cat may no longer be the first of Mobs while its
        // figure is sampled.
        var figure = Mobs[0].Figure();

        arena.Fighter.Strike(Mobs[0].Object);
        var opacity = arena.Sample(3, () => figure.Color.Alpha);
        arena.Fighter.WaitForTurn();

        // Sorting changes nothing only if the opacity never rises. A fade that started again would
        // jump back up and break the order.
        Assert.Equal(opacity.OrderDescending(), opacity);
        Assert.Equal(0, opacity[^1]);
        Assert.Equal(1, arena.Game.Logic.State.BattleState.Data.Value!.Enemies[0].Abilities[CounterAttack].CountBattle.Value);
    }

    /// <summary>
    /// A bare Buff in a script falls on the script's owner, so the guard sets itself alight with
    /// its own blow, and the buff then deals it 3000 damage. The cat has to survive, or it could
    /// not answer anyway.
    /// </summary>
    [Fact]
    public void NobodyAnswersABlowWhoseStrikerHasFallenSince()
    {
        const int Cat = 2011, CounterAttack = 20114, Smoulder = 501;
        using var arena = new Arena([Guard, Healer], design =>
        {
            var blow = design["abilities"]![$"{ShieldBash}"]!;
            blow["impact_unit"] = Script(blow["impact_unit"]!.DeepClone(), Buff(Smoulder, 1));
            design["buffs"]![$"{Smoulder}"]!["impact_unit"] = Hurt(Tough);
            design["mobs"]![$"{Cat}"]!["hp_max"] = Number(Tough);
            return [Attack(Mob(Cat, 1))];
        });
        arena.Begin();

        // Either member may be on turn, so the number of blows isn't fixed. The loop ends when the
        // team has shrunk from two to one, which means that the guard has struck and fallen.
        while (IIC.Get<IUnitsControl>().CurrentTeam.Count == 2)
        {
            arena.Fighter.WaitForTurn();
            arena.Fighter.Strike(Mobs[0].Object);
            arena.Fighter.WaitForTurn();
        }

        Assert.Equal(0, arena.Game.Logic.State.BattleState.Data.Value!.Enemies[0].Abilities[CounterAttack].CountBattle.Value);
    }

    [Fact]
    public void TheEffectsOfBuffsEndWithTheBattle()
    {
        using var arena = new Arena([Healer], design =>
        {
            // The buff outlasts the battle, so no removal stops its effect.
            design["buffs"]!["502"]!["withdraw_finish"] = 0;
            return [Attack(Mob(Crab, 1))];
        });
        arena.Begin();
        arena.Fighter.WaitForTurn();
        // The scene is fetched while a foe is there to give it, and used again after the battle.
        var scene = Mobs[0].Object.Scene;
        Assert.Single(scene.FindEffects("mend"));

        arena.Send(commands => commands.CheatEndBattle());
        // The false result confirms that the battle is over; only then does the missing effect
        // prove anything.
        Assert.False(arena.Fighter.WaitForTurn());

        Assert.Empty(scene.FindEffects("mend"));
    }

    /// <summary>
    /// Zero stands for no buff. An invisible foe is passed over, so 0 and 2 are marked; a taunting
    /// one draws the mark to itself alone; and if all are invisible, all are marked, because the
    /// player would otherwise have no target. Marked holds mob ids, which count from 0, while the
    /// places given to Mob count from 1.
    /// </summary>
    [Fact]
    public void TauntAndInvisibilityDecideWhoIsMarked()
    {
        (int[] Buffs, int[] Marked)[] cases =
        [
            ([0, Invisible, 0], [0, 2]),
            ([0, Taunt, Invisible], [1]),
            ([Invisible, Invisible, Invisible], [0, 1, 2]),
        ];
        using var arena = new Arena([Blade], _ => cases.Select(one =>
            Attack([.. one.Buffs.Select((buff, index) => Mob(Crab, index + 1, onArrival: buff == 0 ? null : Buff(buff, 5)))])));

        // The cases run one after another in the same arena, so each battle is ended and seen to
        // be over before the next begins.
        foreach (var (index, (_, marked)) in cases.Index())
        {
            arena.Begin(index);
            arena.Fighter.WaitForTurn();
            Assert.Equal(marked, Fighter.Targets.Select(target => target.Get<AbstractMob>()!.GetId()!.Value));
            arena.Send(commands => commands.CheatEndBattle());
            Assert.False(arena.Fighter.WaitForTurn());
        }
    }

    /// <summary>
    /// On arrival the crab stuns itself and, through ForOpponents, the blade, with one stack each.
    /// Both turns have to be passed, the stack has to go, and the blade's ability must not have
    /// been used.
    /// </summary>
    [Fact]
    public void StunnedMembersPassTheirTurnsAndEachCanBeSeen()
    {
        using var arena = new Arena([Blade], _ =>
        [
            Attack(Mob(Crab, 1, onArrival: Script(Buff(Stun, 1), ForOpponents(Buff(Stun, 1))))),
        ]);
        arena.Begin();
        // WaitForTurn would run on through the lost turns to the first one that the player can
        // use. Waiting for the Active state stops before them, so that the frames can be watched.
        arena.Player.WaitUntil(() => Arena.Battle.State == BattleStateType.Active, "the first turn");
        var members = Fighter.Members;
        var scene = members[0].Object.Scene;

        // Both knots come off, each while the light shows whose turn is lost.
        List<string> seen = [];
        // Runs once per late update and notes whose outline is lit while a knot effect exists. The
        // number of notes is thus the number of frames in which a lost turn could be seen, and it
        // must lie between 20 and 60 for each member.
        using (arena.Game.Loop.OnLateUpdate(() => seen.AddRange(members
            .Where(member => member.Object.Get<PersonageData>()!.Selection.OutlineObj!.IsActive && scene.FindEffects("knot_buffstack").Count > 0)
            .Select(member => member.Art()))))
        {
            arena.Fighter.WaitForTurn();
        }

        Assert.All(members, member => Assert.InRange(seen.Count(art => art == member.Art()), 20, 60));
        arena.AssertScreenShowsState();
        var battle = arena.Game.Logic.State.BattleState.Data.Value!;
        Assert.DoesNotContain(Stun, battle.Allies[Blade].Buffs.Keys);
        Assert.Equal(0, battle.Allies[Blade].Abilities[QuickCut].CountBattle.Value);
    }

    /// <summary>
    /// The first battle serves only to learn where the crab stands on the screen. The second is
    /// clicked at that point from its beginning, 30 times at 0.2 seconds, about 6 seconds in all.
    /// Early clicks find no foe yet and must not keep a later one from striking.
    /// </summary>
    [Fact]
    public void AFoeCanBeStruckByAPlayerWhoHasClickedThereSinceBeforeTheFight()
    {
        using var arena = new Arena([Blade], design =>
        {
            design["mobs"]![$"{Crab}"]!["hp_max"] = Number(Tough);
            return [Attack(Mob(Crab, 1))];
        });
        arena.Begin();
        arena.Fighter.WaitForTurn();
        var place = arena.Player.Sight.CenterOf(Mobs[0].Object);
        arena.Send(commands => commands.CheatEndBattle());
        arena.Fighter.WaitForTurn();

        arena.Begin();
        arena.Player.ClickSeries(place, clicks: 30, secondsBetween: 0.2);

        Assert.NotEqual(0, arena.Game.Logic.State.BattleState.Data.Value!.Allies[Blade].Abilities[QuickCut].CountBattle.Value);
    }

    /// <summary>
    /// The dog's Taunt makes the crab a wrong target. A wrong press has two answers: the pressed
    /// figure plays "refuse", and the rings of the dog, the right target, flash.
    /// </summary>
    [Fact]
    public void APressOnAWrongTargetIsAnsweredAndChoosesNothing()
    {
        using var arena = new Arena([Blade, Healer], _ => [Attack(Mob(Crab, 1), Mob(Dog, 2, onArrival: Buff(Taunt, 5)))]);
        arena.Begin();
        arena.Fighter.WaitForTurn();
        var rings = Mobs[1].Object.GetInChildren<TargetMark>()!.Object.GetInChildren<ClipPlayer>()!;

        foreach (var wrong in new[] { Fighter.Members[1], Mobs[0] })
        {
            arena.Player.ClickAt(arena.Player.Sight.CenterOf(wrong.Object));
            arena.Player.Wait(0.1);
            Assert.Equal(("refuse", "flash", true), (wrong.Figure().Clip!.Name, rings.Clip!.Name, rings.IsPlaying));
            // Lets the clips run out, so that the second press is judged by its own answer and not
            // by what remains of the first.
            arena.Player.Wait(1);
        }

        // No turn may have started, and the right target must still accept a blow afterwards.
        Assert.False(Arena.Battle.CurrentTurn.inProgress);
        arena.Fighter.Strike(Mobs[1].Object);
    }

    /// <summary>
    /// With an initiative of 1 the sootling acts before the guard: it pokes and then escapes. The
    /// one figure left is looked up by its id in the logic's enemies and must be the crab, so the
    /// screen and the logic have dropped the same foe.
    /// </summary>
    [Fact]
    public void AFoeThatHitsAndFleesIsNoTargetAnyMore()
    {
        using var arena = new Arena([Guard], design =>
        {
            var ability = design["abilities"]![$"{Poke}"]!;
            ability["impact_unit"] = Script(ability["impact_unit"]!.DeepClone(), Impact(ImpactType.UnitImpactEscape));
            design["mobs"]![$"{Sootling}"]!["initiative"] = Number(1);
            return [Attack(Mob(Sootling, 1), Mob(Crab, 2))];
        });
        arena.Begin();

        arena.Fighter.WaitForTurn();

        Assert.Equal(Crab, arena.Game.Logic.State.BattleState.Data.Value!.Enemies[Assert.Single(Mobs).GetId()!.Value].StaticId);
        arena.AssertScreenShowsState();
    }

    /// <summary>
    /// With QuickCut the blade ends its own blow by fleeing; with Poke the foe's blow drives it
    /// off. ForOpponents reaches the whole team in the second case, so the condition on the blade's
    /// class keeps the guard in the fight.
    /// </summary>
    [Theory]
    [InlineData(QuickCut)]
    [InlineData(Poke)]
    public void AUnitThatFleesLeavesTheFieldAndTheBattleGoesOn(int ability)
    {
        using var arena = new Arena([Blade, Guard], design =>
        {
            var escape = Impact(ImpactType.UnitImpactEscape);
            escape["condition"] = new JsonObject { ["template_id"] = (int)ConditionType.CondUnitClass, ["class_id"] = design["units"]![$"{Blade}"]!["class_id"]!.DeepClone() };
            var record = design["abilities"]![$"{ability}"]!;
            record["impact_unit"] = Script(record["impact_unit"]!.DeepClone(), ability == Poke ? ForOpponents(escape) : escape);
            design["mobs"]![$"{Sootling}"]!["hp_max"] = Number(Tough);
            return [Attack(Mob(Sootling, 1))];
        });
        arena.Begin();
        // Three members are the two units and the foe. The loop stops as soon as one is gone, and
        // the foe can't be the one, because it has too much health.
        while (arena.Fighter.WaitForTurn() && Fighter.Members.Count == 3)
        {
            arena.Fighter.Strike(Mobs[0].Object);
        }

        arena.AssertScreenShowsState();
        arena.Send(commands => commands.CheatEndBattle());
        Assert.False(arena.Fighter.WaitForTurn());
        Assert.Equal(Guard, Assert.Single(IIC.Get<IUnitsControl>().CurrentTeam).GetId());
        // Fleeing isn't falling: the blade has left the team but keeps some health.
        Assert.True(arena.Game.Logic.State.UnitsState.Units.Single(unit => unit.Id == Blade).CurrentHp.Value > 0);
    }

    /// <summary>
    /// The buff is checked before the move as well, or its absence afterwards would prove nothing.
    /// </summary>
    [Fact]
    public void AUnitPutInAnotherSlotLeavesItsBuffsBehind()
    {
        // Ilma begins the fight with a buff for everybody.
        using var arena = new Arena([Blade, Guard, Healer], _ => [Attack(Mob(Crab, 1))]);
        arena.Begin();
        arena.Fighter.WaitForTurn();
        Assert.NotEmpty(SavedBattle.Read(arena.Game).Members[Blade].Buffs);

        arena.Send(commands => commands.SetBattleUnit(Blade, 2));
        arena.Fighter.WaitForTurn();

        Assert.Empty(SavedBattle.Read(arena.Game).Members[Blade].Buffs);
        arena.AssertScreenShowsState();
    }

    /// <summary>
    /// After its blow the blade pulls its next turn forward by 1000, which is cut off right behind
    /// the running turn, but only if the condition holds. Asked for the current mover it does, so
    /// the blade acts twice in a row and the crab hasn't pinched. Asked for the next mover it
    /// doesn't, so the crab gets its turn and pinches once.
    /// </summary>
    [Theory]
    [InlineData(MoveType.Current, 0)]
    [InlineData(MoveType.Next, 1)]
    public void ScriptsCanAskWhoMovesAndChangeTheOrder(MoveType asked, int pinches)
    {
        const int Pinch = 20021;
        using var arena = new Arena([Blade], design =>
        {
            var again = Impact(ImpactType.ImpUnitInit, ("value", Number(-1000)));
            again["condition"] = new JsonObject { ["template_id"] = (int)ConditionType.CondUnitMove, ["move_type"] = (int)asked };
            design["abilities"]![$"{QuickCut}"]!["impact_unit"] = Script(Frame(0.6), again);
            design["mobs"]![$"{Crab}"]!["hp_max"] = Number(Tough);
            design["mobs"]![$"{Crab}"]!["initiative"] = Number(100);
            return [Attack(Mob(Crab, 1))];
        });
        arena.Begin();
        arena.Fighter.WaitForTurn();

        arena.Fighter.Strike(Mobs[0].Object);
        arena.Fighter.WaitForTurn();

        Assert.Equal(pinches, arena.Game.Logic.State.BattleState.Data.Value!.Enemies[0].Abilities[Pinch].CountBattle.Value);
    }

    /// <summary>
    /// The only event lies at time 0, so a round of this loop takes no time. A player that repeated
    /// rounds until the elapsed time was used up would never finish; ten frame lengths must give
    /// exactly 11 steps.
    /// </summary>
    [Fact]
    public void ALoopingTimelineWithoutLengthPlaysOncePerFrame()
    {
        using var arena = new Arena([Blade], _ => []);
        var animator = (AnimationController.BaseAnimator)IIC.Get<IUnitsControl>().CurrentTeam[0].RequireModule<IUnitAnimator>();
        var steps = 0;

        arena.Game.Loop.Enter(() => animator.RegisterLoopEvents([new TimedEvent(0, () => steps++)]));
        arena.Player.Wait(10 * OffscreenGame.FrameSeconds);

        Assert.Equal(11, steps);
    }

    /// <summary>
    /// Nobody is hurt at the start, so choosing the healing brings one remark and picking a unit
    /// another. The remarks don't forbid the move: the mana shown must change in the end, which is
    /// why its text is read before the choice.
    /// </summary>
    [Fact]
    public void HealingThatHelpsNobodyIsCommentedOn()
    {
        using var arena = new Arena([Healer], _ => [Attack(Mob(Crab, 1))]);
        var player = arena.Player;
        arena.FillMana();
        arena.Begin();
        arena.Fighter.WaitForTurn();
        var mana = player.TextOf("mana/value");
        arena.Fighter.Choose(AbilityType.UpgradeAttack);
        player.WaitFor("explore_heal_nobody");

        player.ClickAt(player.PointOf(IIC.Get<IUnitsControl>().CurrentTeam[0].Object));
        player.WaitFor("explore_heal_fine");
        player.WaitUntil(() => player.TextOf("mana/value") != mana, "the healing", seconds: 5);
    }

    /// <summary>
    /// The limit of one use per battle is spent by the first strike, so the second is refused. The
    /// player must then be offered a turn again with the queue and the last mover as before, which
    /// means that the refusal closed no turn.
    /// </summary>
    [Fact]
    public void ARefusedAbilityOffersTheSameTurnAgain()
    {
        using var arena = new Arena([Blade], design =>
        {
            design["abilities"]![$"{QuickCut}"]!["limit_battle"] = 1;
            design["mobs"]![$"{Crab}"]!["hp_max"] = Number(Tough);
            return [Attack(Mob(Crab, 1))];
        });
        arena.Begin();
        arena.Fighter.WaitForTurn();
        // The expected texts must match the game's messages letter by letter, odd spelling
        // included, and be announced before the blow that causes them.
        arena.Game.Log.Expect("No actable ability");
        arena.Game.Log.Expect("Apppy Mode need Auto");
        arena.Fighter.Strike(Mobs[0].Object);
        arena.Fighter.WaitForTurn();
        var order = Arena.Battle.Initiative.Queue;
        var last = Arena.Battle.Initiative.Last;

        arena.Fighter.Strike(Mobs[0].Object);

        Assert.True(arena.Fighter.WaitForTurn());
        Assert.Equal(order, Arena.Battle.Initiative.Queue);
        Assert.Equal(last, Arena.Battle.Initiative.Last);
        arena.AssertScreenShowsState();
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)] // nobody of the second wave is left, so the third comes at once
    public void NewcomersThatDieOrFleeOnArrivalCountAsBeaten(int lastWave)
    {
        using var arena = new Arena([Blade], _ =>
        [
            Attack(
                Mob(Sootling, 1),
                Mob(Sootling, 1, wave: 2, onArrival: Hurt(Tough)),
                Mob(Sootling, 2, wave: 2, onArrival: Impact(ImpactType.UnitImpactEscape)),
                Mob(Crab, 3, lastWave)),
        ], danger: 10);
        arena.Begin();
        arena.Fighter.WaitForTurn();
        // The pair is the foes left to beat and the foes in total, counted over all waves from the
        // start. Later the dead and the fled newcomer and the first sootling are gone, which
        // leaves 1 of 4.
        Assert.Equal((4, 4), Arena.Battle.GetBattleMobs());

        // The figures of the next wave are ready before it is due.
        arena.Game.Run(1);
        // The waiting figures are inactive roots. The second wave has three if the crab belongs to
        // it, otherwise only the two that won't stay.
        Assert.Equal(lastWave == 2 ? 3 : 2, arena.Game.Loop.Scenes.Active.Roots.Count(root => root is { IsActive: false } && root.Get<AbstractMob>() != null));

        arena.Fighter.Strike(Mobs[0].Object);
        arena.Fighter.WaitForTurn();

        Assert.Equal((1, 4), Arena.Battle.GetBattleMobs());
        arena.AssertScreenShowsState();
        // The crab holds place 3, so the camera's right edge must reach beyond it even though the
        // places before it are empty.
        Assert.True(IIC.Get<IRuntimeDataStorage>().Get<Camera>().View.Max.X > Assert.Single(Mobs).Transform.Position.X);
    }

    /// <summary>
    /// The sootling's ai is replaced by a summons, so the battle starts with one foe and no further
    /// wave. The total in the HUD must grow with the crab, from 1 to 2.
    /// </summary>
    [Fact]
    public void ASummonedFoeIsCounted()
    {
        using var arena = new Arena([Blade], design =>
        {
            design["mobs"]![$"{Sootling}"]!["ai"] = Impact(ImpactType.UnitImpSummon, ("mob_id", Crab));
            design["mobs"]![$"{Sootling}"]!["hp_max"] = Number(Tough);
            return [Attack(Mob(Sootling, 1))];
        });
        arena.Begin();
        arena.Fighter.WaitForTurn();
        while (Mobs.Count == 1)
        {
            arena.Fighter.Strike(Mobs[0].Object);
            arena.Fighter.WaitForTurn();
        }

        Assert.True(arena.Player.Sees("Foes: 2 of 2"));
    }

    /// <summary>
    /// The middle foe of the second wave flees on arrival. The others must not close the gap: place
    /// numbers index the container's children directly, so they stand at children 1 and 3.
    /// </summary>
    [Fact]
    public void MobsThatEnterInPlaceStayOnTheirPlaces()
    {
        const int WickKeeper = 2010, Snuffer = 2102;
        using var arena = new Arena([Blade], _ =>
        [
            Attack(
                Mob(Sootling, 1),
                Mob(WickKeeper, 1, wave: 2),
                Mob(WickKeeper, 2, wave: 2, onArrival: Impact(ImpactType.UnitImpactEscape)),
                Mob(Snuffer, 3, wave: 2)),
        ], danger: 10);
        arena.Begin();
        arena.Fighter.WaitForTurn();

        arena.Fighter.Strike(Mobs[0].Object);
        arena.Fighter.WaitForTurn();

        var places = IIC.Get<IEnemyControl>().Container!.Object.Children;
        Assert.Equal([places[1].Transform.Position, places[3].Transform.Position], Mobs.Select(mob => mob.Transform.Position));
        arena.AssertScreenShowsState();
    }

    /// <summary>
    /// The second attack hangs on the impact_win of the first, so it starts as part of the victory.
    /// </summary>
    [Fact]
    public void AVictoryThatStartsTheNextBattleGivesNoControlBack()
    {
        using var arena = new Arena([Blade], _ =>
        {
            var first = Attack(Mob(Sootling, 1));
            first["impact_win"] = Attack(Mob(Crab, 1), Mob(Crab, 2));
            return [first];
        }, danger: 10);
        arena.Begin();
        arena.Fighter.WaitForTurn();
        arena.Fighter.Strike(Mobs[0].Object);

        // Stops at whichever comes first. If control came back between the battles, the wait would
        // end there and the next check would fail.
        arena.Player.WaitUntil(() => IIC.Get<IUnitsControl>().HasControl || Fighter.Targets.Count == 2, "the second battle");

        Assert.False(IIC.Get<IUnitsControl>().HasControl);
        arena.Fighter.Fight();
        Assert.True(IIC.Get<IUnitsControl>().HasControl);
    }

    /// <summary>
    /// The pagehulk's strength of 1 spares the team, and TakeTurn strikes only the crab, so the
    /// pagehulk lives through both rounds. The Aim buff must go first with the Landslide blow and
    /// then, in a second round, with the fall of the one who aims.
    /// </summary>
    [Fact]
    public void TheAimOfAPagehulkEndsWithItsBlowAndWithItsFall()
    {
        const int Landslide = 20083, Aim = 510;
        using var arena = new Arena([Blade, Guard], design =>
        {
            design["mobs"]![$"{Pagehulk}"]!["strength"] = Number(1);
            design["mobs"]![$"{Pagehulk}"]!["hp_max"] = Number(Tough);
            design["mobs"]![$"{Crab}"]!["hp_max"] = Number(Tough);
            return [Attack(Mob(Pagehulk, 1), Mob(Crab, 2))];
        });
        arena.Begin();
        arena.Fighter.WaitForTurn();
        var battle = arena.Game.Logic.State.BattleState.Data.Value!;
        while (!battle.Allies.Values.Any(ally => ally.Buffs.ContainsKey(Aim)))
        {
            TakeTurn();
        }

        while (battle.Enemies[0].Abilities[Landslide].CountBattle.Value == 0)
        {
            TakeTurn();
        }

        Assert.DoesNotContain(battle.Allies.Values, ally => ally.Buffs.ContainsKey(Aim));

        while (!battle.Allies.Values.Any(ally => ally.Buffs.ContainsKey(Aim)))
        {
            TakeTurn();
        }

        // Prepares the pagehulk to fall to the next blow while its aim is still on an ally, so
        // that no Landslide can be what removes the buff.
        arena.Send(commands => commands.SetHp(0, hp: false));
        arena.Fighter.Strike(Mobs[0].Object);
        arena.Fighter.WaitForTurn();
        Assert.DoesNotContain(battle.Allies.Values, ally => ally.Buffs.ContainsKey(Aim));

        void TakeTurn()
        {
            arena.Fighter.Strike(Mobs[1].Object);
            arena.Fighter.WaitForTurn();
        }
    }

    /// <summary>
    /// Reads the number on the ability's button and the one in its popup and compares both with the
    /// health that the foe really loses. The foe's 300000 hit points keep a blow from being cut
    /// short by its death, and moves without mana cost can be chosen at any time.
    /// </summary>
    [Fact]
    public void AMoveDealsWhatTheHudAndItsPopupShow()
    {
        using var arena = new Arena([Blade, Guard, Healer], design =>
        {
            // Without a class, or the figure would be right only for some foes.
            design["mobs"]![$"{Sootling}"]!["class_id"] = 0;
            design["mobs"]![$"{Sootling}"]!["hp_max"] = Number(100 * Tough);
            foreach (var (_, ability) in design["abilities"]!.AsObject())
            {
                ability!["mana"] = Number(0);
            }

            return [Attack(Mob(Sootling, 1))];
        });
        arena.Begin();
        HashSet<string> checkedMoves = [];
        for (var turn = 0; turn < 15 && arena.Fighter.WaitForTurn(); turn++)
        {
            // Turns 0 to 2 use kind 1, turns 3 to 5 kind 2, turns 6 to 8 kind 3, and then it
            // starts over. With three heroes, a kind is kept for three turns so that different
            // heroes get to use it.
            arena.Fighter.Choose((AbilityType)((turn / 3 % 3) + 1));
            var move = arena.Player.TextOf("unit/title");
            // A move that can't target the foe, such as healing, is still played to keep the turns
            // going but has no damage to compare.
            var isBlow = Fighter.Targets.Contains(Mobs[0].Object);
            var shown = isBlow ? arena.Player.TextOf("unit/value") : "";
            arena.Player.Click("unit");
            var explained = isBlow ? arena.Player.TextOf("action1/value") : "";
            arena.Player.ClickAt(new(200, 300));
            arena.Player.Wait(0.5);
            // Health comes from the save before and after the blow, without waiting for the turn
            // to end, so it doesn't depend on how far the animation has got.
            var health = SavedBattle.Read(arena.Game).Members[0].Health;
            arena.Fighter.Strike(Fighter.Targets[0]);
            if (isBlow)
            {
                var dealt = $"{health - SavedBattle.Read(arena.Game).Members[0].Health}";
                Assert.Equal((move, dealt, dealt), (move, shown, explained));
                checkedMoves.Add(move);
            }
        }

        // Three heroes with three kinds of move allow nine titles at most. At least five different
        // blows must have been compared, or the test would pass without checking much.
        Assert.InRange(checkedMoves.Count, 5, 9);
    }

    /// <summary>
    /// Time runs from the strike until the turn is no longer in progress, for three turns of the
    /// team. The camera must be back at its rest size by then, so a zoom may not outlast the blow.
    /// </summary>
    [Fact]
    public void ABaseAttackTakesAboutASecondAndAHalf()
    {
        using var arena = new Arena([Blade, Guard, Healer], design =>
        {
            design["mobs"]![$"{Crab}"]!["hp_max"] = Number(Tough);
            return [Attack(Mob(Crab, 1))];
        });
        var camera = IIC.Get<IRuntimeDataStorage>().Get<StageCamera>();
        arena.Begin();

        for (var turn = 0; turn < 3 && arena.Fighter.WaitForTurn(); turn++)
        {
            var start = arena.Game.Loop.Time.RealSeconds;
            arena.Fighter.Strike(Mobs[0].Object);
            arena.Player.WaitUntil(() => !Arena.Battle.CurrentTurn.inProgress, "the next turn");
            Assert.InRange(arena.Game.Loop.Time.RealSeconds - start, 1, 1.9);
            Assert.Equal(camera.RestSize, camera.Camera.OrthographicSize);
        }
    }

    /// <summary>
    /// A moment in the ability's animation, given in seconds. With turnsOver false the turn stays
    /// open, so a script can do more before a later frame closes it.
    /// </summary>
    private static JsonNode Frame(double seconds, bool turnsOver = true) => Impact(ImpactType.UnitImpAnim, ("time", Number(seconds)), ("turnover", turnsOver));

    /// <summary>
    /// Opponents are seen from the script's owner: in a mob's script they are the player's team.
    /// </summary>
    private static JsonNode ForOpponents(JsonNode impact) => ForEach(ContextTargetType.AllEnemies, impact);

    /// <summary>
    /// Needed to hit the one who was struck, because a bare Hurt in a script falls on the script's
    /// owner.
    /// </summary>
    private static JsonNode ForTarget(JsonNode impact) => ForEach(ContextTargetType.Target, impact);

    private static JsonNode ForEach(ContextTargetType targets, JsonNode impact) => Impact(
        ImpactType.UnitImpExecute,
        ("target", (int)targets),
        ("condition_type", (int)ConditionTargetType.AllTargetsActivateAll),
        ("impact_unit", impact));
}
