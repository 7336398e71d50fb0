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
    private readonly CanvasGroup _autoButtonGroup = null!;

    /// <summary>The buttons for one try, a few and all.</summary>
    private readonly RunButton[] _runButtons = [];
    private readonly PriceComponent _refresh = null!;
    private readonly StateTransitionContainer _state = null!;
    private readonly LogicTextComponent _triesLeft = null!;
    private readonly LogicTextComponent _cooldown = null!;
    private ViewDataHandler _handler = null!;
    private IAutowinModel _model = null!;

    /// <summary>The try counts on the buttons while so many tries are left.</summary>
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
        Disposable.Add(model.RefreshCooldownTime.Subscribe(time => _cooldown.SetTimeValue((int)time.TotalSeconds)));
    }

    protected override void OnDisposing() => _drops.Clear();

    private void TryCountChanged(int tries)
    {
        _state.SetState(tries > 0 ? "Tries" : "NoTries");
        _triesLeft.SetArgs(tries);
        if (tries < 1)
        {
            _refresh.SetData(_model.GetRefreshCost(), isInteracteble: true, () => PauseAndRun(_model.Refresh));
        }

        // A price of 0 is not shown.
        var cost = _model.GetTryCost() is { } price && _handler.Calculator.Calculate(price.Value) > 0 ? price : null;
        var choices = GetChoices(tries);
        foreach (var (index, button) in _runButtons.Index())
        {
            button.Price.Object.SetActive(index < choices.Length);
            if (index < choices.Length)
            {
                button.Count.SetArgs(choices[index]);
                button.Price.SetData(cost, choices[index], isInteracteble: true, () => PauseAndRun(() => _model.Autowin(choices[index])));
            }
        }
    }

    private void DropChanged(IReadOnlyList<DropEntry>? gains)
    {
        _infoArea.SetActive(gains == null);
        _dropArea.SetActive(gains != null);
        _drops.ShowDrops(gains ?? []);
    }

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

    public sealed class RunButton
    {
        public PriceComponent Price { get; init; } = null!;

        public LogicTextComponent Count { get; init; } = null!;
    }
}
