namespace Client.Framework.Windows;

public enum ScreenType
{
    Window = 0,
    World = 1,
}

public enum GuiCacheType
{
    None = 0,
    Preload = 1,
    Lazy = 2,
}

/// <summary>The options of one window type.</summary>
public interface IViewModelSettings
{
    /// <summary>One model instance serves all openings.</summary>
    bool IsSingle { get; }

    ScreenType ScreenType { get; }
}

/// <summary>An entry of <see cref="GuiInitSettings"/>.</summary>
public sealed class ViewModelSettings : IViewModelSettings
{
    /// <summary>The class name of the window model.</summary>
    public string StringType { get; init; } = "";

    public ScreenType ScreenType { get; init; }

    public GuiCacheType ViewModelCacheType { get; init; }

    public GuiCacheType ViewCacheType { get; init; }

    public bool IsSingle { get; init; }
}

/// <summary>The options of a window type without an entry.</summary>
public sealed class DinamicSettings : IViewModelSettings
{
    public bool IsSingle => true;

    public ScreenType ScreenType => ScreenType.Window;
}
