namespace Gui;

/// <summary>One equipment slot of a unit.</summary>
/// <param name="HasItem">The player holds the slot's item.</param>
/// <param name="IsSet">The slot is filled.</param>
public sealed record EquipmentData(bool HasItem, bool IsSet);
