using Engine.Objects;

namespace Client.Framework.Windows;

/// <summary>The settings of the window engine, read from the template "Gui/GuiInitSettings".</summary>
public sealed class GuiInitSettings : Component
{
    private readonly List<ViewModelSettings> _viewModelSettings = [];

    public string CacheContainerPath { get; init; } = "";

    public string WindowContainerPath { get; init; } = "";

    public IViewPaths ViewPaths { get; private set; } = null!;

    public IReadOnlyDictionary<Type, IViewModelSettings> ViewSettings { get; private set; } = null!;

    /// <summary>Matches the entries to the windows of the table by class name. An entry for an unknown class is ignored.</summary>
    public void Init(IViewPaths paths)
    {
        var settings = new Dictionary<Type, IViewModelSettings>();
        foreach (var entry in _viewModelSettings)
        {
            if (paths.Paths.Keys.FirstOrDefault(type => type.Name == entry.StringType) is { } model)
            {
                settings[model] = entry;
            }
        }

        ViewSettings = settings;
        ViewPaths = paths;
    }

    public IViewModelSettings GetSettings(Type type) => ViewSettings.GetValueOrDefault(type) ?? new DinamicSettings();

    /// <summary>Returns the type under which the template and settings of a model are stored.</summary>
    public Type GetViewModelId(Type model) =>
        ViewPaths.Ids.GetValueOrDefault(model) ?? throw new InvalidOperationException("Missing View Model Id " + model.Name);
}
