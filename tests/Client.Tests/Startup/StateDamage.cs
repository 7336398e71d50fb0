using System.Text.Json.Nodes;
using Harness;

namespace Client.Tests.Startup;

/// <summary>Damages a saved state: one value at a time, or every collection at once.</summary>
internal static class StateDamage
{
    private const int UnknownId = 999_999;

    /// <summary>A played game in which no collection is empty.</summary>
    private static readonly Lazy<JsonNode> Sound = new(() =>
    {
        // Three keys appear twice, which a node cannot hold.
        var state = JsonNode.Parse(SavedGame.Of(NamedPlayer.Midgame).State.Replace("\"reg_time\":0,\"login_time\":0,\"sync_time\":0,", ""))!;
        state["gacha"]!["7001"] = 1_728_000_000;
        state["offers"]!["7101"] = new JsonObject { ["good_id"] = 7201, ["buy"] = false, ["refresh_time"] = 1_999_999_999 };
        state["player_buffs"]!["501"] = 1;
        state["inventory"]!["4101"] = 1;
        state["chests"]!["5"] = new JsonObject { ["item_id"] = 4102, ["need_hack"] = true };
        state["chest_progress"] = new JsonObject { ["id"] = 5, ["finish_time"] = 1_999_999_999 };
        state["completedCutScene"]!["1026"] = true;
        state["assist"] = state["units"]![0]!.DeepClone();
        return state;
    });

    public enum Kind
    {
        Absent,
        Null,
        Text,
        Number,
        UnknownId,
    }

    public static int Level => Sound.Value["level"]!.GetValue<int>();

    /// <summary>Damages every value in every possible way; of each collection, only the first entry.</summary>
    public static IEnumerable<(string Name, string State)> OneByOne() =>
        from number in Enumerable.Range(0, Walk(Sound.Value).Count())
        from kind in Enum.GetValues<Kind>()
        let damaged = Damage(number, kind)
        where damaged != null
        select damaged.Value;

    /// <summary>Adds one more entry to every collection: null, or one in which every id is unknown.</summary>
    public static string WithOneMoreEntryEverywhere(bool isNull)
    {
        var state = Sound.Value.DeepClone();
        foreach (var collection in Walk(state).Where(node => node is JsonArray || IsMap(node)).ToList())
        {
            var entry = isNull ? null : WithUnknownIds(First(collection).DeepClone());
            if (collection is JsonArray list)
            {
                list.Add(entry);
            }
            else
            {
                collection[$"{UnknownId}"] = entry;
            }
        }

        return state.ToJsonString();
    }

    private static (string Name, string State)? Damage(int number, Kind kind)
    {
        var state = Sound.Value.DeepClone();
        var node = Walk(state).ElementAt(number);
        var name = $"{node.GetPath()} {kind}";
        return TryDamage(node, kind) ? (name, state.ToJsonString()) : null;
    }

    private static bool TryDamage(JsonNode node, Kind kind)
    {
        switch (kind)
        {
            case Kind.Absent when node.Parent is JsonObject parent:
                return parent.Remove(node.GetPropertyName());
            case Kind.Null:
                node.ReplaceWith<JsonNode?>(null);
                return true;
            case Kind.Text:
                node.ReplaceWith("soot");
                return true;
            case Kind.Number when node is not JsonValue:
                node.ReplaceWith(7);
                return true;
            case Kind.UnknownId when IsId(node):
                node.ReplaceWith(UnknownId);
                return true;
            case Kind.UnknownId when node.Parent is JsonObject map && IsMap(map):
                map.Remove(node.GetPropertyName());
                map[$"{UnknownId}"] = node;
                return true;
            default:
                return false;
        }
    }

    private static JsonNode WithUnknownIds(JsonNode entry)
    {
        foreach (var id in Walk(entry).Where(IsId).ToList())
        {
            id.ReplaceWith(UnknownId);
        }

        return entry;
    }

    private static IEnumerable<JsonNode> Walk(JsonNode node) => Children(node).SelectMany(child => Walk(child).Prepend(child));

    private static IEnumerable<JsonNode> Children(JsonNode node) => node switch
    {
        JsonArray { Count: > 0 } or JsonObject when node is JsonArray || IsMap(node) => [First(node)],
        JsonObject record => record.Select(member => member.Value).OfType<JsonNode>(),
        _ => [],
    };

    private static JsonNode First(JsonNode collection) => collection is JsonArray list ? list[0]! : collection.AsObject().First().Value!;

    private static bool IsMap(JsonNode node) => node is JsonObject { Count: > 0 } map && map.All(entry => int.TryParse(entry.Key, out _));

    private static bool IsId(JsonNode node) =>
        node is JsonValue && node.Parent is JsonObject && node.GetPropertyName().EndsWith("id", StringComparison.Ordinal) && node.GetValueKind() == System.Text.Json.JsonValueKind.Number;
}
