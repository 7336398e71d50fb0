namespace Harness.Tours;

/// <summary>Marks a public static method that takes a <see cref="Tour"/>, starts a game on it and makes stops. Routes are found by reflection.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TourRouteAttribute : Attribute;
