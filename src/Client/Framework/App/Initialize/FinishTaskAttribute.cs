namespace Systems.Initialize;

/// <summary>Exempts tasks of this class from the watchdog's timeout.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DisableTaskTimeoutAttribute : Attribute;

/// <summary>Marks the task that finishes the start-up.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class FinishTaskAttribute : Attribute;

/// <summary>Records which platforms a task is meant for, if not all.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PlatformTaskAttribute(params string[] platform) : Attribute
{
    public IReadOnlyList<string> Platform => platform;
}
