namespace Client.Framework.Windows.States;

/// <summary>A basic transition that knows whether its state is entered or left.</summary>
public abstract class DirectedTransition<TData> : BasicTransition<TData>, IStateTransitionItem
{
    private protected bool _isActive = true;
    private protected bool _force;

    public virtual void SetActive(bool isActive, bool force) => (_isActive, _force) = (isActive, force);
}
