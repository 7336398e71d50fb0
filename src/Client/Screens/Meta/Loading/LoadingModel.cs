using Base;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Startup;
using Engine.Loop;
using RiziVuder;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;
using Systems.Initialize;

namespace Client.Screens.Meta;

/// <summary>The first window of the game: start-up progress, the terms, update notices and resource downloads.</summary>
public sealed class LoadingModel : BaseWindowModel<LoadingModel>
{
    private readonly Dictionary<string, IUIText> _texts = [];
    private GameLoop _loop = null!;
    private CommonSettings _links = null!;
    private ITaskProgressProvider? _provider;
    private IStaticData? _staticData;
    private Action? _callback;
    private Action? _leave;
    private bool _reportsMissingTexts;

    /// <summary>Raised after <see cref="SetStaticData"/>.</summary>
    public event Action? UpdateTexts;

    public enum State
    {
        Splash = 0,
        Terms = 1,
        Common = 2,
        Update = 3,
        UpdateCritical = 4,
        Download = 5,

        /// <summary>Asks before a download.</summary>
        UpdateResources = 6,
    }

    public ObservableValue<State> LoadingState { get; } = new(State.Splash);

    /// <summary>From 0 to 1.</summary>
    public ObservableValue<float> Progress { get; } = new(0);

    public ObservableValue<string?> ProgressValue { get; } = new(null);

    /// <summary>True while the download question is asked again after a failed try.</summary>
    public ObservableValue<bool> HasDownloadFailed { get; } = new(false);

    public string UpdateSize { get; private set; } = "";

    public string UpdateDescription { get; private set; } = "";

    public string AppVersion { get; private set; } = "";

    /// <summary>Empty before the account is registered.</summary>
    public string AccountId => _loop.Preferences.GetText("id");

    public bool HasStorePage => _links.StorePage.Length > 0;

    [Inject]
    public void Init(GameLoop loop, GamePlatform platform, CommonSettings settings)
    {
        _loop = loop;
        _links = settings;
        AppVersion = platform.Environment.AppVersion;
    }

    /// <summary>Lets the bar follow the start-up.</summary>
    public void Init(ITaskProgressProvider provider)
    {
        _provider = provider;
        provider.ProgressChanged += ProgressChanged;
    }

    public void ProgressChanged(float value) => Progress.Value = value;

    /// <param name="isInit">These are the data of the running logic: from now on a missing label is reported.</param>
    public void SetStaticData(IStaticData data, bool isInit)
    {
        _staticData = data;
        _reportsMissingTexts = isInit;
        foreach (var text in data.SettingsStatic.Texts.Values.Where(text => text.Label != null))
        {
            _texts[text.Label!] = text;
        }

        UpdateTexts?.Invoke();
    }

    public IUIText? GetText(string id)
    {
        if (_provider == null && _staticData == null)
        {
            SetStaticData(Container.Resolve<IClientLogicContext>().Static, isInit: true);
        }

        if (!_texts.TryGetValue(id, out var text) && _reportsMissingTexts)
        {
            ErrorUtility.SendError(new ClientException($"no text id = [{id}]"));
        }

        return text;
    }

    /// <param name="callback">The action of <see cref="Continue"/> in this state.</param>
    public void SetState(State state, Action? callback)
    {
        _callback = callback;
        LoadingState.Value = state;
    }

    public void SetUpdateData(State loadState, int buildId, Action callback)
    {
        var build = _staticData!.SettingsStatic.Builds[buildId];
        UpdateSize = build.Size.ToString();
        UpdateDescription = build.Description ?? "";
        SetState(loadState, callback);
    }

    /// <summary>Asks the player, then downloads the missing bundles and shows the progress.</summary>
    /// <param name="callbackApply">Runs when the player agrees.</param>
    /// <param name="leave">Runs when the player declines.</param>
    public void SetDownload(IResourceService loader, Action? callbackApply, Action? leave = null)
    {
        _leave = leave;
        HasDownloadFailed.Value = false;
        SetState(State.UpdateResources, () => StartDownload(loader, callbackApply));
    }

    public void Leave() => _leave?.Invoke();

    public void Continue()
    {
        if (LoadingState.Value != State.UpdateCritical)
        {
            // Taken first, so that a double click continues once.
            var callback = _callback;
            _callback = null;
            callback?.Invoke();
            return;
        }

        if (HasStorePage)
        {
            _loop.Input.Desktop.OpenLink(_links.StorePage);
        }

        _loop.Quit();
    }

    public override void Dispose()
    {
        _provider?.ProgressChanged -= ProgressChanged;
        base.Dispose();
    }

    private void StartDownload(IResourceService loader, Action? callbackApply)
    {
        SetState(State.Download, null);
        loader.DownloadAll(needed: true, () => AskAgainIfFailed(loader, callbackApply));
        callbackApply?.Invoke();
        Disposables.Add(loader.CompleteSize.Subscribe(done =>
        {
            ProgressValue.Value = $"{Thousands(done)} / {Thousands(loader.DownloadSize)}";
            Progress.Value = loader.DownloadSize > 0 ? (float)done / loader.DownloadSize : 0;
        }));
    }

    private void AskAgainIfFailed(IResourceService loader, Action? callbackApply)
    {
        if (loader.NeedViewDownload.Value)
        {
            Disposables.Dispose();
            SetDownload(loader, callbackApply, _leave);
            HasDownloadFailed.Value = true;
        }
    }

    private static string Thousands(long bytes) => (bytes / 1000).ToString("#,0").Replace(',', ' ');
}
