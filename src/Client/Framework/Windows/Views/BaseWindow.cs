/*
 * Puts a window's template transitions in front of the showing and hiding that BaseView does. Bind
 * looks up the transitions, then Show and Hide start a routine on the object's loop that plays the
 * matching one and calls the base method afterwards. The window engine's callback is handed down
 * to that base method, so it cannot come before the wait is over.
 */
using Client.Framework.App;
using Client.Framework.Windows.States;
using Engine.Loop;
using Engine.Objects;
using Systems.Contracts;
using Systems.Transitions;

namespace Client.Framework.Windows;

/// <summary>The base of all window views: adds the stacking context and the show and hide transitions of the template.</summary>
public abstract class BaseWindow<TModel> : BaseView<TModel>
    where TModel : class, IWindowViewModel
{
    private ITransactionService _transactions = null!;
    private IElementsManager _elements = null!;
    private TransitionsContainer? _transitions;

    /// <summary>Set in the template: <c>context="Persistent window_lobby"</c>.</summary>
    protected BaseWindowContext Context { get; private set; } = new();

    public override void Bind(IWindowViewModel viewModel, Action closeCallback)
    {
        // Looked up at each bind and before the base call, which runs OnIniting. Inactive children
        // count because a reused view is still inactive here.
        _transitions = Object.GetInChildren<TransitionsContainer>(includeInactive: true);
        base.Bind(viewModel, closeCallback);
    }

    public override void Show(Action callback) => Object.Loop.Start(Play(_transitions?.ShowTransition(), () => base.Show(callback)), Object);

    public override void Hide(Action callback) => Object.Loop.Start(Play(_transitions?.HideTransition(), () => base.Hide(callback)), Object);

    public override T? GetContext<T>()
        where T : class => Context as T;

    /// <summary>Injects content that the view created after it was loaded.</summary>
    public void InjectView(SceneObject content) => _elements.InjectWidgetsLast(content);

    [Inject]
    private protected void InitWindow(ITransactionService transactions, IElementsManager elements)
    {
        _transactions = transactions;
        _elements = elements;
    }

    private IEnumerator<Wait?> Play(IBaseYieldScenario? transition, Action then)
    {
        // Waits only while the token is pending; without a transition, or with a finished token,
        // the routine goes on in the same step. BasicTransition.SetData completes the token
        // without waiting for the transition's end, so a transition that keeps it does not delay
        // the window by its running time.
        if (transition != null && _transactions.ExecuteAsync(transition) is { KeepWaiting: true } playing)
        {
            yield return Wait.For(playing);
        }

        then();
    }
}
