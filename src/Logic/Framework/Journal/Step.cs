/*
 * Holds deferred actions as linked steps. Create takes a step from a pool, a StepQueue or the undo
 * stack chains it through Next, and Run returns it to the pool and invokes its action. The pool
 * uses the same Next link, so a step can be in one chain at a time.
 */
namespace TurnBasedLogic.Core;

/// <summary>A pending view update or undo action that runs once. Steps are pooled, so writes don't allocate.</summary>
internal abstract class Step
{
    public Step? Next;

    /// <summary>The batch that the step belongs to, or -1.</summary>
    public int Batch = -1;

    public abstract void Run();
}

internal sealed class Step<TOwner, TValue> : Step
{
    /// <summary>
    /// Each thread has its own pool per type pair, so no lock is needed.
    /// </summary>
    [ThreadStatic]
    private static Step<TOwner, TValue>? _unused;

    private TOwner _owner = default!;
    private TValue _value = default!;
    private Action<TOwner, TValue> _action = default!;

    public static Step<TOwner, TValue> Create(TOwner owner, TValue value, Action<TOwner, TValue> action)
    {
        var step = _unused;
        if (step == null)
        {
            step = new();
        }
        else
        {
            _unused = (Step<TOwner, TValue>?)step.Next;
            step.Next = null;
        }

        (step._owner, step._value, step._action) = (owner, value, action);
        return step;
    }

    public override void Run()
    {
        // The step is back in the pool before its action runs, so the action may reuse it; callers
        // must read Next and Batch beforehand.
        var (owner, value, action) = (_owner, _value, _action);
        (_owner, _value, _action) = (default!, default!, default!);
        (Batch, Next, _unused) = (-1, _unused, this);
        action(owner, value);
    }
}

/// <summary>A first-in, first-out queue of steps.</summary>
internal struct StepQueue
{
    private Step? _first;
    private Step? _last;

    public void Add(Step step) => Add(step, step);

    public void AddAll(StepQueue steps)
    {
        if (steps._first != null)
        {
            Add(steps._first, steps._last!);
        }
    }

    public Step? Take()
    {
        var step = _first;
        _first = step?.Next;
        return step;
    }

    public readonly void Mark(int batch)
    {
        for (var step = _first; step != null; step = step.Next)
        {
            step.Batch = batch;
        }
    }

    private void Add(Step first, Step last)
    {
        // Once Take has emptied the queue, _last is stale, so only _first shows whether it is
        // empty.
        if (_first == null)
        {
            _first = first;
        }
        else
        {
            _last!.Next = first;
        }

        _last = last;
    }
}
