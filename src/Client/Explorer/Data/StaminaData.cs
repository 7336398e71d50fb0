namespace Client.Explorer;

public interface IStaminaData
{
    int Value { get; }

    /// <summary>The interactive object that was being activated when the stamina changed.</summary>
    int? TargetObject { get; }
}

/// <summary>The stage's stamina after a change.</summary>
public sealed class StaminaData(int value, int? targetObject) : IStaminaData
{
    public int Value { get; } = value;

    public int? TargetObject { get; } = targetObject;
}
