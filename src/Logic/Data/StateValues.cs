using Base;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Core;

// Small data objects in the player's state. Once stored they are replaced, never modified, and they compare by reference. Their string
// forms are part of the state's hash.
namespace RiziVuder.Data;

/// <summary>A stat of a battle member.</summary>
public sealed class BattleParamData
{
    public double Base;

    /// <summary>The bonus from equipment.</summary>
    public double Equip;

    /// <summary>The value that the rules use.</summary>
    public double Value;

    public override string ToString() => $"base:{ChangeText.Of(Base)}|equip:{ChangeText.Of(Equip)}|value:{ChangeText.Of(Value)}";
}

/// <summary>Where the player's team stands on a stage.</summary>
public sealed class ExplorerPositionData
{
    /// <summary>The position in the room, as the scene reports it.</summary>
    public float Position;

    public string? Room;

    public override string ToString() => $"position:{ChangeText.Of(Position)}|room:{Room}";
}

/// <summary>The state of an interactive object on a stage.</summary>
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

    /// <summary>In insertion order; the last one is "template_id", the number of the <see cref="UserLogType"/>.</summary>
    [JsonName("params")]
    public SlotMap<string, object> Params = new();

    public override string ToString() =>
        $"time:{Time}|params:{string.Join(',', Params.Select(param => $"{param.Key}:{ChangeText.Of(param.Value)}"))}";
}
