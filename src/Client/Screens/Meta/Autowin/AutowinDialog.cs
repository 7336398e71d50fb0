using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>Offers one, a few or all of a stage's tries as quick runs and shows their rewards. Without tries it offers to buy them back.</summary>
public sealed class AutowinDialog : BaseWindow<AutowinModel>
{
    // After a click other buttons appear under the pointer, among them the one that costs gems.
    private const double PauseSeconds = 0.8;

    private readonly SceneObject _infoArea = null!;
    private readonly SceneObject _dropArea = null!;
    private readonly SimpleContainerHandler _drops = null!;

    /// <summary>The player's experience and, beside it, the travellers'.</summary>
    private readonly SceneObject _experience = null!;
    private readonly DropComponent _playerExperience = null!;
    private readonly SimpleContainerHandler _teamExperience = null!;
    private readonly CanvasGroup _autoButtonGroup = null!;

    // The buttons for one try, a few and all, and their captions.
    private readonly PriceComponent _autoWinX1 = null!;
    private readonly PriceComponent _autoWinX3 = null!;
    private readonly PriceComponent _autoWinX10 = null!;
    private readonly LogicTextComponent _text_AutoWinX1 = null!;
    private readonly LogicTextComponent _text_AutoWinX3 = null!;
    private readonly LogicTextComponent _text_AutoWinX10 = null!;
    private readonly PriceComponent _refresh = null!;
    private readonly SceneObject _text_Question = null!;

    /// <summary>The tries left, or the time until they come back.</summary>
    private readonly LogicTextComponent _text_CommonInfo = null!;
    private readonly StateTransitionContainer _state = null!;
    private ViewDataHandler _handler = null!;
    private IAutowinModel _model = null!;

    /// <summary>Returns the try counts on the buttons for the given number of tries left.</summary>
    public static int[] GetChoices(int tries) => tries switch
    {
        < 1 => [],
        1 => [1],
        <= 3 => [1, tries],
        4 => [1, 2, 4],
        _ => [1, 3, tries],
    };

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    protected override void OnIniting(AutowinModel model)
    {
        _model = model;
        _autoButtonGroup.BlocksRaycasts = true;
        Disposable.Add(model.TryCount.Subscribe(TryCountChanged));
        Disposable.Add(model.Drop.Subscribe(DropChanged));
        Disposable.Add(model.RefreshCooldownTime.SubscribeToChanges(RefreshCooldownTimeChanged));
    }

    protected override void OnDisposing()
    {
        _drops.Clear();
        _teamExperience.Clear();
    }

    private void TryCountChanged(int tries)
    {
        var choices = GetChoices(tries);
        ShowRunButton(_autoWinX1, _text_AutoWinX1, choices.ElementAtOrDefault(0), tries);
        ShowRunButton(_autoWinX3, _text_AutoWinX3, choices.ElementAtOrDefault(1), tries);
        ShowRunButton(_autoWinX10, _text_AutoWinX10, choices.ElementAtOrDefault(2), tries);
        _state.SetState(tries > 0 ? "Tries" : "NoTries");
        ShowQuestion();
        _text_CommonInfo.SetLabel(tries > 0 ? "zone_stage_auto_left" : "zone_stage_info_refresh_timeout");
        if (tries > 0)
        {
            _text_CommonInfo.SetArgs(tries);
            return;
        }

        RefreshCooldownTimeChanged(_model.RefreshCooldownTime.Value);
        _refresh.SetData(_model.GetRefreshCost(), isInteracteble: true, () => PauseAndRun(_model.Refresh));
    }

    private void ShowRunButton(PriceComponent button, LogicTextComponent caption, int count, int triesLeft)
    {
        button.Object.SetActive(count > 0);
        if (count == 0)
        {
            return;
        }

        // A price of 0 is not shown.
        var cost = _model.GetTryCost() is { } price && _handler.Calculator.Calculate(price.Value) > 0 ? price : null;
        caption.SetArgs(count);
        button.SetData(cost, count, isInteracteble: true, () => PauseAndRun(() => _model.Autowin(count)));
        button.Object.Get<StateTransitionContainer>()?.SetState(count == triesLeft ? "All" : "Some");
    }

    private void RefreshCooldownTimeChanged(TimeSpan time) => _text_CommonInfo.SetTimeValue((int)time.TotalSeconds);

    private void DropChanged(IReadOnlyList<DropEntry>? gains)
    {
        _infoArea.SetActive(gains == null);
        // Deactivated first, so that each run restarts the area's animations.
        _dropArea.SetActive(false);
        _dropArea.SetActive(gains != null);
        _drops.ShowDrops(gains ?? []);
        _experience.SetActive(gains != null);
        _playerExperience.SetExp(_model.PlayerExperience);
        _playerExperience.Object.SetActive(_model.PlayerExperience > 0);

        // Kept, because the rows are filled again when the next run shows them, before they get its shorter list.
        var team = _model.TeamExperience;
        _teamExperience.SetArrayData(team, (index, item) => item.GetItemComponent<TravellerExperienceView>().SetData(team[index]));
        ShowQuestion();
    }

    // The experience takes its place.
    private void ShowQuestion() => _text_Question.SetActive(_model.TryCount.Value > 0 && _model.Drop.Value == null);

    private void PauseAndRun(Action action)
    {
        _autoButtonGroup.BlocksRaycasts = false;
        Object.Loop.Start(Resume(), Object);
        action();
    }

    private IEnumerator<Wait?> Resume()
    {
        yield return Wait.RealSeconds(PauseSeconds);
        _autoButtonGroup.BlocksRaycasts = true;
    }
}
