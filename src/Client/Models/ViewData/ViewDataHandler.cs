namespace Client.Models;

/// <summary>The lookup service of the views.</summary>
public sealed class ViewDataHandler;
