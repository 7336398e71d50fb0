using Base;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

// Small data that the player's state holds. Once stored an object is never changed but replaced, and two of them are equal
// only if they are the same. Their texts are part of the state's hash.
namespace RiziVuder.Data;

/// <summary>A stat of a battle member.</summary>
public sealed class BattleParamData
{
    public double Base;

    /// <summary>What the equipment adds.</summary>
    public double Equip;

    /// <summary>What the rules reckon with.</summary>
    public double Value;

    public override string ToString() => $"base:{ChangeText.Of(Base)}|equip:{ChangeText.Of(Equip)}|value:{ChangeText.Of(Value)}";
}

/// <summary>Where the player's team stands on a stage.</summary>
public sealed class ExplorerPositionData
{
    /// <summary>The place in the room, as the scene reports it.</summary>
    public float Position;

    public string? Room;

    public override string ToString() => $"position:{ChangeText.Of(Position)}|room:{Room}";
}

/// <summary>How an interactive object of a stage stands.</summary>
public sealed class InteractiveObjectData
{
    public AvailibilityType Availibility;
    public bool Backlight;
    public bool MinimapVisability;
    public bool Impassable;
    public bool Danger;

    public static InteractiveObjectData Create(IImpactInteractiveObject impact) => new()
    {
        Availibility = impact.Availibility,
        Backlight = impact.Backlight,
        MinimapVisability = impact.MinimapVisability,
        Impassable = impact.Impassable,
        Danger = impact.Danger,
    };

    public static InteractiveObjectData Create(IInteractiveObject data) => new()
    {
        Availibility = data.Availibility,
        Backlight = data.Backlight,
        MinimapVisability = data.MinimapVisability,
        Impassable = data.Impassable,
        Danger = data.Danger,
    };

    public override string ToString() =>
        $"availibility:{Availibility}|backlight:{Backlight}|minimap_visability:{MinimapVisability}|impassable:{Impassable}|danger:{Danger}";
}

/// <summary>An entry of the player's log.</summary>
public sealed class LogData
{
    /// <summary>UTC, in Unix seconds.</summary>
    [JsonName("time")]
    public long Time;

    /// <summary>In the order in which they came; the last one is "template_id", the number of the <see cref="UserLogType"/>.</summary>
    [JsonName("params")]
    public SlotMap<string, object> Params = new();

    public override string ToString() =>
        $"time:{Time}|params:{string.Join(',', Params.Select(param => $"{param.Key}:{ChangeText.Of(param.Value)}"))}";
}
