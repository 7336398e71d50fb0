namespace Client.Framework.Widgets;

/// <summary>Opens windows for the shared view parts.</summary>
public sealed class WidgetModel;
