/*
 * Plays a window's show and hide as coroutines: start hooks, the view's own animation, finish
 * hooks, then the caller's callback and the shared finished delegate. A show loads the view and
 * stores it in the record, where the later hide finds it. A record stays in the loaded list from
 * the start of its show to the end of its hide.
 */
using Engine.Loop;
using Systems.Contracts;

namespace Client.Framework.Windows;

/// <summary>The show and hide sequences of a window, with the hooks before and after each.</summary>
public sealed class GuiWindowManager(IUpdateProvider provider, ViewsStorage storage, Action<IProgressWindowData, bool> finished)
{
    private readonly List<ProgressWindowData> _loaded = [];

    internal IReadOnlyList<ProgressWindowData> Loaded => _loaded;

    internal ICoroutineProvider Provider => provider;

    public void ShowWindow(ProgressWindowData record, Action? callback) => provider.StartCoruntine(CorShowWindow(record, callback));

    public void HideWindow(ProgressWindowData record, Action? callback) => provider.StartCoruntine(CorHideWindow(record, callback));

    private IEnumerator<Wait?> CorShowWindow(ProgressWindowData record, Action? callback)
    {
        var view = storage.LoadView<IWindow>(record.Id);
        record.GuiView = view;
        _loaded.Add(record);
        view.Bind(record.GetModel<IWindowViewModel>()!, record.InternalHide);
        foreach (var wait in RunHooks(record, ViewProgressState.Showing, isStart: true))
        {
            yield return wait;
        }

        yield return GuiProgressData.WaitForCallback(view.Show);
        foreach (var wait in RunHooks(record, ViewProgressState.Showing, isStart: false))
        {
            yield return wait;
        }

        callback?.Invoke();
        finished(record, true);
    }

    private IEnumerator<Wait?> CorHideWindow(ProgressWindowData record, Action? callback)
    {
        // A covered window that is now closed has no view left. The callback still runs, so that
        // the record can finish its token and release its model, but finished is not called.
        if (record.GuiView is not { } view)
        {
            callback?.Invoke();
            yield break;
        }

        foreach (var wait in RunHooks(record, ViewProgressState.Hiding, isStart: true))
        {
            yield return wait;
        }

        yield return GuiProgressData.WaitForCallback(view.Hide);
        foreach (var wait in RunHooks(record, ViewProgressState.Hiding, isStart: false))
        {
            yield return wait;
        }

        // Parked only now: a finish hook may open the same window again, which must not get a view that is still bound.
        storage.UnloadView(record.Id, view);
        view.Unbind();
        // Must precede the callback, which on a close leads to GuiFacade.FinishAction: still
        // finding this record in the list, that would keep the model instead of disposing it.
        _loaded.Remove(record);
        callback?.Invoke();
        finished(record, false);
    }

    // The lists are copied, so a hook may add hooks for a later run.
    private static IEnumerable<Wait> RunHooks(ProgressWindowData record, ViewProgressState phase, bool isStart)
    {
        // These hooks run one after another, and one that never finishes its token holds up the
        // whole sequence.
        foreach (var hook in record.GetProgressStateActions(phase, isStart).OfType<Action<GuiProgressData>>().ToArray())
        {
            var token = new GuiProgressData();
            hook(token);
            yield return Wait.For(token);
        }

        foreach (var hook in record.GetImmediatelyStateActions(phase, isStart).ToArray())
        {
            hook?.Invoke();
        }
    }
}
