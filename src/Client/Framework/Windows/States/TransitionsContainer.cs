/*
 * Turns configured transition data into a new scenario for each request, either found by id and
 * run through the injected executor, or handed out as a window's show or hide scenario for the
 * caller to run.
 */
using Client.Framework.App;
using Engine.Loop;
using Engine.Objects;
using Systems.Contracts;
using Systems.Transitions;

namespace Client.Framework.Windows.States;

/// <summary>Transitions that code plays by their names.</summary>
public sealed class TransitionDataContainer : Component, ITransitionData, IInjecteble
{
    private readonly List<Data> _transitionDatas = [];
    private IStateTransitionExecutor _transitionService = null!;

    public IReadOnlyList<Data> Datas => _transitionDatas;

    [Inject]
    public void Init(IStateTransitionExecutor transitionService) => _transitionService = transitionService;

    public void ExecuteScenario(string id, Action? callback = null) => _transitionService.Execute(Create(id), callback);

    /// <summary>
    /// Not an iterator itself, so an unknown id throws at this call and not when the routine is
    /// first advanced.
    /// </summary>
    public IEnumerator<Wait?> ExecuteScenarioAsync(string indexScenario) => _transitionService.ExecuteAsync(Create(indexScenario));

    /// <summary>
    /// The first entry with the id wins; a missing entry and an entry without a transition both end
    /// in the exception.
    /// </summary>
    private IBaseYieldScenario Create(string id) =>
        _transitionDatas.Find(data => data.Id == id)?.Transition?.CreateTransition()
            ?? throw new ArgumentException($"'{Object}' has no transition '{id}'", nameof(id));

    public sealed class Data
    {
        public string Id { get; set; } = "";

        public TransitionData? Transition { get; set; }
    }
}

/// <summary>A window's opening and closing transitions.</summary>
public sealed class TransitionsContainer : Component, ITransitionData
{
    private readonly TransitionData? _showTransition = null;
    private readonly TransitionData? _hideTransition = null;

    /// <summary>
    /// Null when no transition is configured; BaseWindow then goes on without waiting.
    /// </summary>
    public IBaseYieldScenario? ShowTransition() => _showTransition?.CreateTransition();

    public IBaseYieldScenario? HideTransition() => _hideTransition?.CreateTransition();
}
