namespace Systems.Initialize;

/// <summary>The watchdog lets tasks of this class take their time.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DisableTaskTimeoutAttribute : Attribute;

/// <summary>Marks the task that closes the start-up.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FinishTaskAttribute : Attribute;

/// <summary>Notes the systems for which a task is meant, where it is not meant for all.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PlatformTaskAttribute(params string[] platform) : Attribute
{
    public IReadOnlyList<string> Platform => platform;
}
