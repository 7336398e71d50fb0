/*
 * Creates the window service, gives it to the error controller and opens the loading window with
 * the start-up progress. Handle needs both the context of the common components and the progress
 * provider to be set beforehand. Nothing is read from the transaction task, which is only named as
 * a dependency. CreateService is static and takes all it needs as arguments, so a service can also
 * be built for another table of windows.
 */
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Screens;
using Client.Screens.Meta;
using Client.Startup;
using Engine.Loop;
using Engine.Templates;
using Systems.Contracts;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Creates the window service and shows the loading window.</summary>
public sealed class InitGuiServiceTask : InitSyncTaskBase, IInitTaskProgress,
    IDependedCondtionContext<InitCommonComponentsTask>, IDependedCondtion<InitTransactionServiceTask>
{
    private const string SettingsPath = "Gui/GuiInitSettings";

    private IUpdateProvider _updateProvider = null!;
    private ITaskProgressProvider _progressProvider = null!;

    public ErrorController Errors { get; private set; } = null!;

    public GuiService GuiService { get; private set; } = null!;

    public GuiServiceData<LoadingModel> LoadingData { get; private set; } = null!;

    /// <summary>
    /// Reading this before Handle has run throws, because LoadingData is still null.
    /// </summary>
    public LoadingModel Loading => LoadingData.Model;

    /// <summary>Builds a window service for a table of windows.</summary>
    public static GuiService CreateService(IViewPaths paths, IElementsManager elements, IUpdateProvider provider)
    {
        var loop = elements.Resolve<GameLoop>();
        var settings = loop.Assets.Get<Template>(SettingsPath).Create<GuiInitSettings>();
        settings.Init(paths);
        // Only its values are needed.
        settings.Object.Destroy();
        return new GuiService(new GuiFacade(new InitGuiData(settings, loop, provider, InjectView)), elements);

        // The view's object is set before the view is injected. The container is looked up on each
        // call, so it needn't exist while the service is being built, but it must exist when a
        // view is injected.
        void InjectView(IGuiView view)
        {
            elements.SetInjectGameObject(view.gameObject);
            elements.GetDiObject<InjectionContainer>()!.Inject(view);
        }
    }

    public void SetProgressProvider(ITaskProgressProvider provider) => _progressProvider = provider;

    public void SetContext(InitCommonComponentsTask task)
    {
        _updateProvider = task.UpdateProvider;
        Errors = task.Controller;
    }

    protected override void Handle()
    {
        GuiService = CreateService(new ViewPaths(), ElementsManager, _updateProvider);
        Errors.SetGui(GuiService);
        ElementsManager.AddDisposebleObject(GuiService, 1).AddInjectObject<IGuiService>(GuiService);
        LoadingData = GuiService.GetData<LoadingModel>();
        // The model gets its progress source before the window is shown.
        Loading.Init(_progressProvider);
        LoadingData.Show();
    }
}
