/*
 * Plays battles on the project's real content to check rules that only show in whole fights. Two
 * tests draw battles from fixed seeds and look at their outcomes and checksums. The other two
 * bring a ContentGame to a certain fight from a saved state, then steer it turn by turn through
 * its Field while setting health directly, so that the fight lasts until the awaited event.
 */
using Logic.Tests.State;
using RiziVuder.Data;
using RiziVuder.Logic.State;
using RiziVuder.Logic.Static;
using Simulation;
using Simulation.Battles;

namespace Content.Tests;

public class BattleTests
{
    /// <summary>
    /// Read once and shared by the tests, since each of them builds its games from the same bytes.
    /// </summary>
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
                // Three of four turns go without a preview. Of the previews one in thirty is
                // followed by the comparison of both states, so about one turn in 120 pays for it.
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

        // Both outcomes must turn up, or the drawn battles would exercise only one way for a fight
        // to finish.
        Assert.Contains(BattleStatus.Lose, results);
        Assert.Contains(BattleStatus.Win, results);
    }

    [Fact]
    public void SameSeedAndCommandsGiveTheSameHash()
    {
        // Only the second run previews its turns. Equal turn counts and checksums show that
        // previews leave no trace in the real game.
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

    [Fact]
    public void WhateverAMasterHasCalledFallsWithIt()
    {
        var player = new Player(Design, seed: 1);
        var explorer = player.Game.Rules.ExplorerAccessor;
        // Keyed by stage, so a stage may hold only one master; a second would make ToDictionary
        // throw.
        var masters = explorer.Objects.Values.Where(thing => thing.IconType == IconType.Boss).ToDictionary(thing => explorer.Rooms[thing.RoomId].StageId);
        var arrivals = new Dictionary<int, string>();
        player.SettingOut += stage =>
        {
            if (masters.ContainsKey(stage))
            {
                // Keeps the state of the first departure to each master's stage; later visits do
                // not replace it.
                arrivals.TryAdd(stage, player.Game.Save());
            }
        };
        while (arrivals.Count < masters.Count)
        {
            player.PlayDay();
        }

        // Every fight starts from its own save in a new game, so one master's fight cannot
        // influence another's.
        Assert.All(arrivals, arrival => Assert.Equal(BattleStatus.Win, FellMasterWithHelpers(new ContentGame(Design, seed: 1, arrival.Value), masters[arrival.Key])));
    }

    /// <summary>Rings the bell, which ties the foes at the keystone up for a turn.</summary>
    [Fact]
    public void ACrabLooksShutWhileItIsCoveredEvenIfItMissesATurn()
    {
        // These ids belong to the content and must follow it when its rooms, objects or buffs are
        // renumbered. Crab is the key of the foe in Enemies.
        const int UnderBell = 11102, Bell = 1110201, QuietHall = 11104, Notices = 1110402, Crab = 0, Cover = 504;
        var arrival = Arrival.Grow(Design, seed: 1, last: "bell")[^1];
        var game = new ContentGame(Design, seed: 1, arrival.State);
        var isShut = false;
        // The present handler has to go before the test can put its own in its place, which notes
        // the crab's last pose. Poses of other members leave isShut as it was.
        game.Logics.ImpactController.UnregisterImpact(ImpactType.UnitImpAnimState);
        game.Logics.ImpactController.RegisterImpact<IUnitImpactAnimState>(ImpactType.UnitImpAnimState, (pose, context) =>
            isShut = context!.TargetData!.TargetId == Crab ? pose.Numbler == 1 : isShut);
        game.Send(commands => commands.MoveToExplorer(arrival.Stage.Id));
        game.EnterRoom(UnderBell);
        game.Send(commands => commands.ActivationObject(Bell, 0, null, null));
        game.EnterRoom(QuietHall);
        game.Send(commands => commands.ActivationObject(Notices, 0, null, null));

        var (field, turns) = (game.Field, new List<bool>());
        for (field.Start(); turns.Count < 4;)
        {
            // Checked before every turn, not just the crab's, so the pose has to follow the buff
            // at once when it comes or goes.
            Assert.Equal(field.Battle.Enemies[Crab].Buffs.ContainsKey(Cover), isShut);
            if (field.Acting == Crab)
            {
                turns.Add(isShut);
            }

            if (field.IsFoesTurn)
            {
                field.PlayFoe();
            }
            else
            {
                // Refills the crab before each move of the team, so that it lives through the four
                // turns that are recorded.
                game.Logics.ApplyChangeLogic.BatchAction(() => field.Battle.Enemies[Crab].CurrentHp = (float)field.Battle.Enemies[Crab].HpMax!.Value);
                field.Play(field.FindMoves(field.Acting)[0]);
            }
        }

        Assert.Equal([true, false, false, true], turns);
    }

    /// <summary>
    /// Enters the master's stage and room, starts the fight and returns the status at the moment
    /// the master has fallen. No turn is played after that, so a win means that the helpers did not
    /// have to be beaten.
    /// </summary>
    private static BattleStatus FellMasterWithHelpers(ContentGame game, IInteractiveObject fight)
    {
        const int Master = 0;
        game.Send(commands => commands.MoveToExplorer(game.Rules.ExplorerAccessor.Rooms[fight.RoomId].StageId));
        game.EnterRoom(fight.RoomId);
        game.Send(commands => commands.ActivationObject(fight.Id, 0, null, null));
        var field = game.Field;
        field.Start();

        // A master calls for help in its first turn below half of its health, which it must live to see.
        while (field.Battle.Enemies.Count == 1)
        {
            // Repeated before each turn, so that neither damage nor healing moves the master far
            // from 40 percent while its call is awaited.
            SetHealth(field.Battle.Enemies[Master], 0.4);
            PlayTurn();
        }

        // Leaves a thousandth, 5 of 5000, so that almost any hit fells it.
        SetHealth(field.Battle.Enemies[Master], 0.001);
        while (field.GetHealth(Master) > 0)
        {
            PlayTurn();
        }

        return field.Battle.Status;

        void PlayTurn()
        {
            // Refilled before every turn, so the team cannot lose while it waits for the master's
            // call or fall.
            field.Battle.Allies.ToList().ForEach(ally => SetHealth(ally.Value, 1));
            if (field.IsFoesTurn)
            {
                field.PlayFoe();
                return;
            }

            // Only moves against the master are chosen, so the helpers are not attacked as
            // targets. A stunned unit has to pass.
            field.Play(field.IsStunned ? Move.Pass : field.FindMoves(field.Acting).Find(move => move.TargetId == Master));
        }

        // The share is of the maximum: 0.4 of 1000 sets 400.
        void SetHealth(IMemberBattleData member, double share) =>
            game.Logics.ApplyChangeLogic.BatchAction(() => member.CurrentHp = (float)(share * member.HpMax!.Value));
    }

    /// <summary>
    /// Both states are described through the same interface, which makes the descriptions
    /// comparable.
    /// </summary>
    private static string Describe(object state) => RandomPlay.Describe(state, typeof(IStateAreas));
}
