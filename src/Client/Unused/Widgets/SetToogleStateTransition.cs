namespace Client.Framework.Windows.States;

/// <summary>Sets one state of another container when its own state is entered, and another when it is left.</summary>
public sealed class SetToogleStateTransitionData : BasicTransitionData<SetToogleStateTransition, SetToogleStateTransitionData>
{
    public string StateActivation { get; set; } = "";

    public string StateDeactivation { get; set; } = "";

    public bool Force { get; set; }

    public StateTransitionContainer? Container { get; set; }
}

public sealed class SetToogleStateTransition : DirectedTransition<SetToogleStateTransitionData>
{
    public override void Execute(Action? callback) =>
        Data.Container!.SetState(_isActive ? Data.StateActivation : Data.StateDeactivation, callback, Data.Force);
}
