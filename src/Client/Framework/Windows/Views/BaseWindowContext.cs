using Client.Framework.Widgets;

namespace Client.Framework.Windows;

/// <summary>How a window is stacked.</summary>
public enum SortWindowType
{
    /// <summary>Fills the screen and covers the previous persistent window, which returns when this one closes.</summary>
    Persistent = 0,

    /// <summary>Lies over the persistent window and the fade.</summary>
    Screen = 1,
    Loading = 10,
    Debug = 99,
}

/// <summary>The window settings of a template. The short form lists the values in this order.</summary>
public sealed class BaseWindowContext
{
    public SortWindowType SortWindowType { get; init; } = SortWindowType.Screen;

    /// <summary>The window record whose activation command is sent when the window is shown; none if empty.</summary>
    public string WindowId { get; private set; } = "";

    /// <summary>Closing this window as the last screen sends the activation of the current persistent window again.</summary>
    public bool NeedPersistent { get; init; }

    /// <summary>The next screen that opens hides this one.</summary>
    public bool AutoClose { get; set; }

    /// <summary>The money counters of the window, which follow <see cref="SetId"/>.</summary>
    public MoneyListWidget? Open { get; init; }

    public void SetId(string windowId)
    {
        WindowId = windowId;
        Open?.SetId(windowId);
    }
}
