namespace Client.Framework.Windows.States;

/// <summary>Sets a state of another container, whether its own state is entered or left.</summary>
public sealed class SetStateTransitionData : BasicTransitionData<SetStateTransition, SetStateTransitionData>
{
    public string State { get; set; } = "";

    public bool Force { get; set; }

    public StateTransitionContainer? Container { get; set; }
}

public sealed class SetStateTransition : BasicTransition<SetStateTransitionData>
{
    public override void Execute(Action? callback) => Data.Container!.SetState(Data.State, callback, Data.Force);
}
