/*
 * Builds the plugin factory from the plugin settings and ends the task from the build callback.
 */
using Client.Framework.App;
using Client.Startup;
using Engine.Loop;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Initialises the platform's plugins.</summary>
public sealed class CreatePluginsTask : InitAsyncTaskBase, IDependedCondtionContext<LoadSettingsTask>
{
    private InitSettings _settings = null!;

    public IProviderFactory PluginFactory { get; private set; } = null!;

    public void SetContext(LoadSettingsTask task) => _settings = task.Settings;

    /// <summary>
    /// Handle returns before the work is done. PluginFactory is set before Success, so tasks that
    /// continue after it don't read null.
    /// </summary>
    protected override void Handle(TaskYieldData data) =>
        PluginCreator.Init(ElementsManager.Resolve<GameLoop>(), new PluginFactory(_settings.Plugins)).Build(factory =>
        {
            PluginFactory = factory;
            data.Success();
        });
}
