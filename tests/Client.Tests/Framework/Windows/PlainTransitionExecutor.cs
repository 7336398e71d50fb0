/*
 * Stands in for the window system's transition and coroutine services, using one container and the
 * frame loop it is given. The container hands out this object under both interfaces, so views and
 * scenarios that ask for either get it. Inject has to be called on a view before its parts use
 * their services. Waits and routines go on only while the loop runs.
 */
using Client.Framework.App;
using Client.Framework.Windows.States;
using Engine.Loop;
using Engine.Objects;
using Systems.Contracts;
using Systems.Transitions;

namespace Client.Tests.Framework.Windows;

/// <summary>Runs transitions with nothing but a frame loop: for a view that stands alone in a test.</summary>
internal sealed class PlainTransitionExecutor : IStateTransitionExecutor, ICoroutineProvider
{
    private readonly GameLoop _loop;
    private readonly InjectionContainer _container = new();

    public PlainTransitionExecutor(GameLoop loop)
    {
        _loop = loop;
        _container.Bind<IStateTransitionExecutor>(this);
        _container.Bind<ICoroutineProvider>(this);
        _container.Bind(loop);
    }

    /// <summary>Gives all parts of a view their services.</summary>
    public void Inject(SceneObject view) => view.GetAllInChildren<IInjecteble>(includeInactive: true).ForEach(_container.Inject);

    public void Execute(IBaseScenario scenario, Action? callback)
    {
        // The scenario may get its services from injection, so this has to come before it runs.
        _container.Inject(scenario);
        scenario.Execute(callback);
    }

    /// <summary>
    /// As an iterator it starts the scenario only when it is first advanced. If the callback comes
    /// during Execute, it ends without yielding a frame.
    /// </summary>
    public IEnumerator<Wait?> ExecuteAsync(IBaseScenario scenario)
    {
        var isWaiting = true;
        Execute(scenario, () => isWaiting = false);
        while (isWaiting)
        {
            yield return null;
        }
    }

    public IDisposable StartCoruntine(IEnumerator<Wait?> routine) => _loop.Start(routine);

    public IDisposable WaitForSeconds(float seconds, Action callback)
    {
        // The local iterator lets the method return the handle of the routine at once, while the
        // callback runs later from the loop.
        return _loop.Start(Steps());

        IEnumerator<Wait?> Steps()
        {
            yield return Wait.Seconds(seconds);
            callback();
        }
    }
}
