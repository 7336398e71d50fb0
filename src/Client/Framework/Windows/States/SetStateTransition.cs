namespace Client.Framework.Windows.States;

/// <summary>Sets a state elsewhere, whether its own is entered or left.</summary>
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
