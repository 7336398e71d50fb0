/*
 * Derives the picture and puppet names that the design records need and looks them up in the names
 * that were drawn. Check runs the groups with special naming first (characters, places, scenes,
 * amounts), then the collections that mostly need one picture per record. The helpers Icons,
 * Pictures, Puppets and Given all end in Must, which compares one name and words the fault with
 * the folder to draw it in. Portraits reports by itself, because its pictures are cut from a
 * puppet's file. The checks change no shared state of this class, so their order affects just the
 * order of the faults.
 */
using ContentBuilder.Art;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

/// <summary>Checks that everything in the design data has art: the game builds picture names from art ids.</summary>
internal sealed class ArtRules(DesignRules rules, DrawnNames drawn)
{
    /// <summary>
    /// Besides naming the field in a fault, this value tells Must that the folder of the collection
    /// applies.
    /// </summary>
    private const string ArtId = "orvan_id";

    // Amounts of shards are shown like currency amounts.
    private const string Shards = "icon_shards";

    /// <summary>The folder below <c>content/art</c> that holds the pictures named by a record's art id.</summary>
    private static readonly Dictionary<string, string> Folders = new()
    {
        ["abilities"] = "icons/abilities",
        ["abl_action_info_types"] = "icons/params",
        ["achievements"] = "icons/tasks",
        ["buffs"] = "icons/buffs",
        ["gacha"] = "icons/gacha",
        ["goods"] = "icons/goods",
        ["mobs"] = "puppets",
        ["money_types"] = "icons/money",
        ["perk_classes"] = "icons/perks",
        ["perks"] = "icons/perks",
        ["rooms"] = "places",
        ["stages"] = "maps",
        ["unit_classes"] = "icons/classes",
        ["units"] = "puppets",
    };

    public void Check()
    {
        CheckCharacters();
        CheckPlaces();
        CheckScenes();
        CheckAmounts();

        var data = rules.Data;
        // A visible buff with art id "x" needs the pictures "x" and "x_icon" and the puppets "x"
        // and "x_buffstack"; hidden buffs need none.
        foreach (var (id, buff) in data.BattleStatic.Buffs.Where(buff => !buff.Value.Hidden))
        {
            Pictures("buffs", id, buff.OrvanId, "", "_icon");
            Puppets("buffs", id, buff.OrvanId, "", "_buffstack");
        }

        foreach (var (id, item) in data.InventoryStatic.Inventories)
        {
            // A chest needs a second picture for its content: "box" and "box_content".
            Pictures("items", id, item.IconOrvanId, item.ItemType == InventoryType.Chest ? ["", "_content"] : [""]);
            Given("items", id, "back_orvan_id", item.BackOrvanId);
        }

        Icons("abilities", data.UnitsStatic.Abilities, ability => ability.OrvanId);
        Icons("perks", data.UnitsStatic.Perks, perk => perk.OrvanId);
        Icons("perk_classes", data.UnitsStatic.PerkClasses, kind => kind.OrvanId);
        Icons("unit_classes", data.UnitsStatic.UnitClasses, kind => kind.IconOrvanId);
        Icons("abl_action_info_types", data.SettingsStatic.AbilityActionInfo, info => info.OrvanId);
        Icons("gacha", data.InventoryStatic.GachaItems, gacha => gacha.OrvanId);
        Icons("goods", data.ShopStatic.Goods, good => good.OrvanId);
        // This collection has no entry in Folders, so its faults name the missing art without a
        // folder.
        Icons("good_groups", data.ShopStatic.GoodGroups, group => group.OrvanId);
        Icons("achievements", data.TasksStatic.Tasks, task => task.OrvanId);
        foreach (var (id, param) in data.BattleStatic.BattleParams)
        {
            // The icon of a parameter is optional: an empty id is skipped, whereas Icons would
            // report it.
            Given("params", id, "icon_orvan_id", param.OrvanId);
        }
    }

    private void CheckCharacters()
    {
        var data = rules.Data;
        foreach (var (id, unit) in data.UnitsStatic.Units)
        {
            Puppets("units", id, unit.OrvanId, "");
            Portraits("units", id, unit.OrvanId, "portrait", "initiative", "pinap", "splinter");
            if (unit.HasFamiliar)
            {
                Puppets("units", id, unit.OrvanId, "_familiar", "_familiar_small");
                // The suffix is part of the puppet's name here, which makes Portraits choose the
                // special name for a familiar's portrait.
                Portraits("units", id, unit.OrvanId + "_familiar", "portrait");
            }
        }

        foreach (var (id, mob) in data.ExplorerStatic.Mobs)
        {
            Puppets("mobs", id, mob.OrvanId, "");
            Portraits("mobs", id, mob.OrvanId, "initiative");
        }

        foreach (var (id, ability) in data.UnitsStatic.Abilities)
        {
            var effects = data.Impacts(ability.Impact).Where(impact => impact.TemplateLabel == ImpactType.UnitImpAnim).Select(impact => ((IUnitImpactAnimFrame)impact).OrvanObjectId);
            // OfType drops impacts whose object id is null, so an animation without an effect
            // object needs no art.
            foreach (var effect in effects.OfType<string>())
            {
                Must(drawn.Puppets, "abilities", id, "impact_unit", effect);
            }
        }
    }

    private void CheckPlaces()
    {
        var world = rules.Data.ExplorerStatic;
        Icons("worlds", world.Worlds, place => place.OrvanId);
        Icons("rooms", world.Rooms, room => room.OrvanId);

        // A zone that belongs to no world is not on any map.
        var zones = world.Zones.Where(zone => zone.Value.WorldId != 0).ToDictionary();
        // Stages are checked against this same filtered set below, so a stage in a zone without a
        // world is skipped as well.
        foreach (var (id, zone) in zones)
        {
            Pictures("zones", id, zone.OrvanId, "", "_content");
        }

        foreach (var (id, stage) in world.Stages.Where(stage => zones.ContainsKey(stage.Value.ZoneId)))
        {
            // A stage that is still to come needs its icon but no map.
            Pictures("stages", id, stage.OrvanId, stage.ComingSoon ? ["_icon"] : ["_icon", "_Map"]);
            if (stage.SpecTitle is { Length: > 0 })
            {
                Must(drawn.Pictures, "stages", id, ArtId, $"special_icon_{stage.OrvanId}");
            }
        }
    }

    private void CheckScenes()
    {
        foreach (var (id, scene) in rules.Data.CutScenesStatic.CutScenes)
        {
            foreach (var picture in scene.Frames.Values.SelectMany(frame => PicturesOf(frame.Data)))
            {
                Given("cutscenes", id, "frames", picture);
            }
        }
    }

    /// <summary>
    /// A missing frame has a null label and falls to the last case, so it yields no pictures. Ids
    /// may be null or empty, which Given skips.
    /// </summary>
    private static IEnumerable<string?> PicturesOf(ICutSceneFrame? frame) => frame?.TemplateLabel switch
    {
        CutSceneType.Tutorial => [((ICutSceneTutorial)frame).IconOrvanId],
        CutSceneType.Dialog =>
        [
            ((ICutSceneDialog)frame).IconBackId,
            .. ((ICutSceneDialog)frame).Events.Values.Select(part => part.Event)
                .Where(part => part?.TemplateLabel == CutSceneEventType.ChangePortrait).Select(part => ((IChangePortraitEvent)part!).IconId),
        ],
        _ => [],
    };

    private void CheckAmounts()
    {
        // Segment icons 1, 2 and 2 give "_0", "_1" and "_2"; without player settings just "_0"
        // remains.
        var heaps = (rules.Data.SettingsStatic.PlayerSettings?.MoneySegments.Values ?? []).Select(segment => $"_{segment.Icon}").Prepend("_0").Distinct().ToArray();
        foreach (var (id, money) in rules.Data.ScorerStatic.Moneys)
        {
            Pictures("money_types", id, money.IconId, ["", .. heaps]);
        }

        // The shard pictures belong to no single record, so a missing one is reported on the
        // player settings, whose segments ask for it.
        foreach (var name in heaps.Select(heap => Shards + heap).Where(name => !drawn.Pictures.Contains(name)))
        {
            rules.Missing("player_settings", NotDrawn(name));
        }
    }

    private void Icons<T>(string collection, IReadOnlyDictionary<int, T> records, Func<T, string?> findArt)
    {
        foreach (var (id, record) in records)
        {
            Pictures(collection, id, findArt(record), "");
        }
    }

    /// <summary>
    /// A null art id joins as an empty string, so the name looked up is the ending alone, such as
    /// "_icon", and the fault shows that.
    /// </summary>
    private void Pictures(string collection, int id, string? art, params ReadOnlySpan<string> endings)
    {
        foreach (var ending in endings)
        {
            Must(drawn.Pictures, collection, id, ArtId, art + ending);
        }
    }

    /// <summary>A puppet's file says where its portraits are cut out.</summary>
    private void Portraits(string collection, int id, string? puppet, params ReadOnlySpan<string> kinds)
    {
        foreach (var kind in kinds)
        {
            // The order of the cases matters. "fox" with "splinter" gives "fox_splinters",
            // "fox_familiar" with "portrait" gives "fox_transfamil", and "fox" with "initiative"
            // gives "fox_initiative".
            var picture = (puppet, kind) switch
            {
                (_, "splinter") => $"{puppet}_splinters",
                ({ } name, "portrait") when name.EndsWith("_familiar", StringComparison.Ordinal) => name.Replace("_familiar", "_transfamil"),
                _ => $"{puppet}_{kind}",
            };
            // Holds when the puppet itself is not drawn, because the callers have already reported
            // that through Puppets; a missing portrait would only repeat it.
            rules.Of(collection, id).Must(!drawn.Puppets.Contains(puppet ?? "") || drawn.Pictures.Contains(picture), ArtId, $"content/art/puppets/{puppet}.svg needs data-{kind}");
        }
    }

    private void Puppets(string collection, int id, string? art, params ReadOnlySpan<string> endings)
    {
        foreach (var ending in endings)
        {
            Must(drawn.Puppets, collection, id, ArtId, art + ending);
        }
    }

    /// <summary>
    /// For optional art: null and empty ids pass, and a fault names the given field instead of the
    /// art id.
    /// </summary>
    private void Given(string collection, int id, string field, string? picture)
    {
        if (picture is { Length: > 0 })
        {
            Must(drawn.Pictures, collection, id, field, picture);
        }
    }

    private void Must(IReadOnlySet<string> names, string collection, int id, string field, string name)
    {
        // Compares references to tell which set was passed, so it depends on drawn.Puppets
        // returning the same object each time. Puppets of units and mobs are characters; those of
        // other collections are effects.
        var isEffect = names == drawn.Puppets && collection is not ("units" or "mobs");
        // The buff puppet "x_buffstack" points to effects and the buff picture "x_icon" to
        // icons/buffs. A picture from another field, such as back_orvan_id, gets no folder.
        var folder = isEffect ? "effects" : field == ArtId ? Folders.GetValueOrDefault(collection) : null;
        rules.Of(collection, id).Must(names.Contains(name), field, NotDrawn(name) + (folder == null ? "" : $": draw it in content/art/{folder}"));
    }

    private static string NotDrawn(string name) => $"unknown art '{name}'";
}
