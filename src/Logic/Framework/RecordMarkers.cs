namespace TurnBasedLogic.Core;

// Read by the generator that writes the record classes and by the tool that builds the content, never by the running game.

/// <summary>The key of a field in JSON; for the player's state also its part of the change strings.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class SerializableIdAttribute(string id) : Attribute
{
    public string Id { get; } = id;
}

/// <summary>A record of the design data.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class StaticRecordAttribute : Attribute;

/// <summary>The root of the design data: its members are the sections.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class StaticRootAttribute : Attribute;

/// <summary>A section of the design data.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class StaticDataAttribute : Attribute;

/// <summary>A record with many kinds: each interface in the same file that extends it exposes one kind's fields.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class BaseContainerAttribute(string id) : Attribute
{
    public string Id { get; } = id;
}

/// <summary>The record kinds that are read through this interface, as members of the family's enum.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class KindAttribute(params object[] kinds) : Attribute
{
    public IReadOnlyList<object> Kinds { get; } = kinds;
}

/// <summary>The root of the player's state: its members are the areas.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class StateRootAttribute : Attribute;

/// <summary>An area of the player's state. Its views also expose its accessor's queries.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class StateDataAttribute(Type accessor) : Attribute
{
    public Type Accessor { get; } = accessor;

    /// <summary>An area with a key is saved as one object; the fields of other areas are saved at the top level of the state.</summary>
    public string? Id { get; init; }
}

/// <summary>A record inside the player's state.</summary>
[AttributeUsage(AttributeTargets.Interface)]
public sealed class StateRecordAttribute : Attribute;

/// <summary>A collection of the player's state that is saved but not journaled.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class SavedChangesAttribute : Attribute;

/// <summary>A field whose every assignment is journaled and published, even if the value is unchanged.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ForceEventStateAttribute : Attribute;
