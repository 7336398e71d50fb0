using Base;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>The view of the loading window. It exists before the logic, so it may hold no widgets and no <c>LogicTextComponent</c>.</summary>
public sealed class LoadingScreen : BaseWindow<LoadingModel>
{
    private readonly Bar _progress = null!;
    private readonly TextLabel _percent = null!;
    private readonly LoadingTextComponent _progressValue = null!;
    private readonly LoadingTextComponent _size = null!;
    private readonly LoadingTextComponent _description = null!;
    private readonly LoadingTextComponent _version = null!;
    private readonly LoadingTextComponent _userVersion = null!;
    private readonly StateTransitionContainer _state = null!;

    /// <summary>The two buttons of a required update: with a store page, and without.</summary>
    private readonly SceneObject _store = null!;
    private readonly SceneObject _quit = null!;
    private readonly SceneObject _downloadFailed = null!;
    private LoadingModel? _model;

    public void Continue() => _model!.Continue();

    public void Leave() => _model!.Leave();

    protected override void OnIniting(LoadingModel model)
    {
        _model = model;
        _store.SetActive(model.HasStorePage);
        _quit.SetActive(!model.HasStorePage);
        model.UpdateTexts += UpdateTexts;
        UpdateTexts();
        Disposable.Add(model.ProgressValue.Subscribe(value => _progressValue.SetArgs(value)));
        Disposable.Add(model.HasDownloadFailed.Subscribe(_downloadFailed.SetActive));
        Disposable.Add(model.LoadingState.Subscribe(state => ShowState(model, state)));
        Disposable.Add(model.Progress.Subscribe(progress =>
        {
            _progress.Value = progress;
            _percent.Text = NumberText.Percent(progress);
        }));
    }

    protected override void OnDisposing() => _model?.UpdateTexts -= UpdateTexts;

    private void UpdateTexts()
    {
        Object.GetAllInChildren<LoadingTextComponent>(includeInactive: true).ForEach(text => text.Init(_model!));
        _version.SetArgs(_model!.AppVersion);
    }

    private void ShowState(LoadingModel model, LoadingModel.State state)
    {
        _userVersion.SetArgs(model.AccountId, model.AppVersion);
        _userVersion.Object.SetActive(model.AccountId.Length > 0);
        if (state is LoadingModel.State.Update or LoadingModel.State.UpdateCritical)
        {
            _size.SetArgs(model.UpdateSize);
            _description.SetArgs(model.UpdateDescription);
        }

        _state.SetState(state);
    }
}
