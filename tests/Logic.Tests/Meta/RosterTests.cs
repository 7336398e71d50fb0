/*
 * Checks the units a player owns: adding them, placing them in slots, raising levels and stars,
 * and calculating their parameters. The impacts in the content carry ready-made units, which
 * AddUnit copies into the roster under the same numbers. A roster entry may hold nothing but
 * shards, a unit's explorer position is separate from the last team, and -1 stands for no
 * position. Most tests fill the roster with AddAll and then check both the result and the changes
 * that led to it.
 */
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Static;

namespace Logic.Tests.Meta;

public class RosterTests
{
    /// <summary>
    /// Rarities and unit levels are listed out of order, so lookups have to go by star or level
    /// number and not by place in the JSON.
    /// </summary>
    private readonly GameHost _host = new("""
        {
          "units": {
            "1": {
              "id": 1, "hp_max": {"template_id": 70, "value": 12.9}, "strength": {"template_id": 70, "value": -3.7},
              "rarities": {
                "3": {"stars": 3, "shards": 30, "hp_max": 300, "stamina": 4}, "1": {"stars": 1, "shards": 10, "hp_max": 100, "stamina": 1},
                "2": {"stars": 2, "shards": 20, "hp_max": 200, "stamina": 2}
              },
              "equipment_rarity": {"0": {"stars": 1, "hp_max": 5}, "1": {"stars": 2, "hp_max": 7}},
              "equipment": {
                "1": {"stars": 2, "slot": 1, "hp_max": 10}, "2": {"stars": 2, "slot": 2, "hp_max": 20}, "3": {"stars": 2, "slot": 3, "hp_max": 40},
                "4": {"stars": 1, "slot": 1, "hp_max": 80}
              }
            },
            "2": {"id": 2, "rarities": {"1": {"stars": 1}}}, "3": {"id": 3}, "4": {"id": 4}
          },
          "unit_levels": {"1": {"level": 1}, "3": {"level": 3, "exp_min": 300}, "2": {"level": 2, "exp_min": 100}, "4": {"level": 4, "exp_min": 600}},
          "perks": {"7": {"unit_id": 1, "rarity": {"1": {"stars": 1, "charges": 2}, "2": {"stars": 2, "charges": 3}}}, "8": {"unit_id": 1, "endless": true}},
          "embed_impacts": {
            "1": {"template_id": 79, "unit": {"unit_id": 1, "stars": 2, "level": 1, "shards": 3, "position": 1, "equipment_level": 2, "equipment": {"1": 50, "2": 51, "3": 0}}},
            "2": {"template_id": 79, "unit": {"unit_id": 2, "stars": 1, "level": 1, "position": 1}},
            "3": {"template_id": 79, "unit": {"unit_id": 3, "stars": 1, "level": 1, "position": 2}}
          }
        }
        """);

    private UnitsAccessor Units => _host.Rules.UnitsAccessor;

    [Fact]
    public void NewUnitKeepsItsShardsAndDisplacesNoOtherUnit()
    {
        // Shards may arrive before the unit. The record then exists without stars, and GetUnit
        // treats the unit as missing.
        _host.Run(() => Units.AddUnitShard(1, 4));
        Assert.Equal("Unit id 1 missing", Assert.Throws<InvalidOperationException>(() => Units.GetUnit(1)).Message);

        AddAll();
        Assert.False(AddUnit(1));

        // Unit 1 keeps its 4 shards and gains 3. Unit 2 asks for position 1, which unit 1 holds,
        // so it joins with -1 instead of pushing unit 1 out.
        Assert.Equal([(1, 7, 1), (2, 0, -1), (3, 0, 2)], Units.State.Units.Select(unit => (unit.Id, unit.Shards, unit.ExplorerPosition)));
        Assert.Equal([1, 3], Units.ExplorerUnits);
        Assert.Equal([(7, 1), (8, 1)], Units.GetUnit(1).Data.PerkStars.Select(perk => (perk.Key, perk.Value)));
    }

    [Fact]
    public void AMoveThatIsRefusedChangesNothing()
    {
        AddAll();
        _host.Run(() => Units.GetUnit(2).Data.Reserve = true);

        // Three moves are refused: into an occupied slot, from one slot straight to another, and
        // into the reserve without holding a slot.
        Assert.EndsWith("new unit_id = 2 slot = 1 exist unit_id = 1", Refuse(() => Units.SetUnitSlot(2, 1)));
        Assert.EndsWith("unit id = 3 new slot = 3 exist slot = 2", Refuse(() => Units.SetUnitSlot(3, 3)));
        Assert.EndsWith("unit id = 2 slotId = -1", Refuse(() => Units.SetUnitReserve(2, isDeath: true)));

        _host.Run(() =>
        {
            // Unit 1 has to leave slot 1 before unit 2 can take it. Taking a slot also ends unit
            // 2's reserve status.
            Units.SetUnitReserve(1, isDeath: false);
            Units.SetUnitSlot(2, 1);
        });
        Assert.Equal([(true, -1), (false, 1), (false, 2)], Units.State.Units.Select(unit => (unit.Reserve, unit.ExplorerPosition)));
    }

    [Fact]
    public void FreeSlotsOfTheLastTeamGoToTheFirstUnassignedUnits()
    {
        AddAll();
        _host.Run(() =>
        {
            // Unit 3 holds slot 1. The -2 of unit 1 isn't a slot, so that unit counts as
            // unassigned and gets slot 2, and unit 2 gets slot 3.
            Units.State.LastTeam[3] = 1;
            Units.State.LastTeam[1] = -2;
        });
        Assert.Equal(2, Units.GetFreeSlot());

        Assert.Equal(["root.last_team.map.set.1.2", "root.last_team.map.set.2.3"], _host.Run(Units.UpdateLastTeamSlots));
        Assert.Null(Units.GetFreeSlot());
        Assert.Empty(_host.Run(Units.UpdateLastTeamSlots));
    }

    [Theory]
    [InlineData(350, 9, 3, 350, 2)]
    [InlineData(9999, 9, 4, 600, 3)]
    [InlineData(350, 2, 2, 0, 1)] // no experience is gained at the player's level
    [InlineData(50, 1, 1, 0, 0)]
    public void ExperienceRaisesTheLevel(int exp, int playerLevel, int level, int left, int logged)
    {
        // 350 passes the thresholds 100 and 300 and remains as the running total, while 9999 is
        // cut to the last level's 600. A unit that reaches the player's level stops there with its
        // experience set to 0.
        AddAll();

        var changes = _host.Run(() => Assert.Equal(level, Units.UpgradeUnitLevel(1, exp, playerLevel)));

        Assert.Equal((level, left), (Units.GetUnit(1).Data.Level, Units.GetUnit(1).Data.Exp));
        Assert.Equal(logged, changes.Count(change => change.EndsWith($"exp:{exp},template_id:98")));
    }

    [Fact]
    public void StarsCostShards()
    {
        AddAll();
        Assert.Contains("Not enough shards to level up rarity. unit_id = 1 countStards = 3 neededStards = 30", Refuse(() => Units.UpgradeRarity(1)));
        _host.Run(() => Units.AddUnitShard(1, 30));

        var changes = _host.Run(() => Units.UpgradeRarity(1));

        // 3 + 30 shards pay the 30 for the third star and leave 3.
        Assert.Equal(["root.units.list.0.unitData.stars.3", "root.units.list.0.unitData.shards.3"], [changes[0], changes[2]]);
        Assert.EndsWith("Maximum rarity level reached. unit_id = 1", Refuse(() => Units.UpgradeRarity(1)));
    }

    [Fact]
    public void ParametersAreSplitIntoFormulaStarsAndEquipment()
    {
        AddAll();
        var unit = Units.GetUnit(1).Data;
        var formulas = _host.Rules.FormulaController;

        var hp = Units.CalculateMaxHp(unit, formulas, formulas.EmptyContext);
        var strength = Units.CalculateStrength(unit, formulas, formulas.EmptyContext);

        // The formula part is cut toward zero, 12.9 to 12. Base is the value of the current star,
        // 200, without the 100 of the first. Equipment adds 7 for its level plus 10 and 20; the
        // item with value 0 and the one-star item add nothing.
        Assert.Equal((12, 200, 7 + 10 + 20), (hp.Value, hp.Base, hp.Equip));
        Assert.Equal((-3, 0, 0), (strength.Value, strength.Base, strength.Equip));
        // Unlike hp, stamina adds up over the stars reached: 1 + 2.
        Assert.Equal(3, Units.CalculateMaxStamina(1));
        Assert.True(Units.IsFullEquipment(1));
        // Perk 7 has one star and so two charges; an endless perk is marked by -1.
        Assert.Equal((2, -1), (Units.CalculatePerkCharges(1, 7), Units.CalculatePerkCharges(1, 8)));
    }

    [Fact]
    public void AssistTakesPrecedenceOverTheRoster()
    {
        AddAll();
        _host.Run(() => Units.State.Assist = Units.Factory.CreateUnit(3));

        // The assist is a new unit at level 0 while the owned one is at level 1, so a result of 0
        // shows that GetUnit looks at the assist first.
        Assert.Equal(0, Units.GetUnit(3).Data.Level);
        Assert.True(Units.TryGetUnit(3, assist: true, out var assist));
        Assert.True(Units.TryGetUnit(3, assist: false, out var owned));
        Assert.NotSame(assist, owned);
    }

    private void AddAll() => Array.ForEach([1, 2, 3], id => Assert.True(AddUnit(id)));

    private bool AddUnit(int id)
    {
        var added = false;
        // Run returns the changes, so the result of AddUnit leaves the action through a captured
        // variable.
        _host.Run(() => added = Units.AddUnit(((IImpactUnitAdd)_host.Game.Static.SettingsStatic.Impacts[id]).Unit!));
        return added;
    }

    private string Refuse(Action move)
    {
        var failure = Assert.Throws<InvalidOperationException>(() => _host.Run(move));
        // Runs an empty action to prove that the refused move left no writes behind.
        Assert.Empty(_host.Run(() => { }));
        return failure.Message;
    }
}
