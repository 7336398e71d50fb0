using Engine.Objects;
using Systems.Transitions;

namespace Client.Framework.Windows.States;

/// <summary>Marks components that hold transitions configured in a template.</summary>
public interface ITransitionData;

/// <summary>A transition that looks different when its state is left.</summary>
public interface IStateTransitionItem
{
    /// <param name="isActive">Whether the state is entered.</param>
    /// <param name="force">Jumps to the end.</param>
    void SetActive(bool isActive, bool force);
}

/// <summary>A transition configured in a template. Each run creates a new scenario from it.</summary>
public abstract class TransitionData : Component, ITransitionData
{
    public abstract IBaseYieldScenario CreateTransition();

    public abstract Type GetTransitionType();

    public Type GetTransition() => GetTransitionType();
}

public abstract class BasicTransitionData<TScenario, TData> : TransitionData
    where TScenario : BasicTransition<TData>, new()
    where TData : BasicTransitionData<TScenario, TData>
{
    public override IBaseYieldScenario CreateTransition()
    {
        var scenario = new TScenario();
        scenario.Init((TData)this);
        return scenario;
    }

    public override Type GetTransitionType() => typeof(TScenario);
}
