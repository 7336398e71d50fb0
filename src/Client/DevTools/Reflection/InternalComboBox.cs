using Client.Framework.Widgets;

namespace Client.DevTools;

/// <summary>The drop-down list of the developer tools.</summary>
public sealed class InternalComboBox : ComboContainer;

/// <summary>A row of an <see cref="InternalComboBox"/>.</summary>
public sealed class InternalComboBoxItem : ComboBoxItem;

/// <summary>An entry of an <see cref="InternalComboBox"/>.</summary>
public sealed record InternalComboItem(int Id, string Name) : IComboItem;
