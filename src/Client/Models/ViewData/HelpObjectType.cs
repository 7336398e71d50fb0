namespace Client.Models;

/// <summary>Where a help text comes from.</summary>
public enum HelpObjectType { None = 0, Text = 1, Building = 2 }
