namespace Engine.Loop;

/// <summary>Something a coroutine can wait for. The loop polls it, so completing it runs no other code.</summary>
public interface IWaitToken
{
    bool KeepWaiting { get; }
}

/// <summary>What a coroutine yields. Each wait hands control back to the loop, even one that is already over.</summary>
public readonly struct Wait
{
    private Wait(WaitKind kind, double seconds = 0, object? target = null) => (Kind, Length, Target) = (kind, seconds, target);

    internal WaitKind Kind { get; }

    internal double Length { get; }

    internal object? Target { get; }

    public static Wait NextFrame => default;

    internal static Wait NextCheck => new(WaitKind.Nothing);

    /// <summary>After drawing. Two in a row end in two frames.</summary>
    public static Wait EndOfFrame => new(WaitKind.EndOfFrame);

    /// <summary>Game time; never shorter than to the next frame.</summary>
    public static Wait Seconds(double seconds) => new(WaitKind.Seconds, seconds);

    public static Wait RealSeconds(double seconds) => new(WaitKind.RealSeconds, seconds);

    /// <summary>The condition is polled once per frame.</summary>
    public static Wait Until(Func<bool> condition) => new(WaitKind.Condition, target: condition);

    public static Wait For(IWaitToken token) => new(WaitKind.Token, target: token);

    /// <summary>Resumes in the frame in which the other coroutine finishes, and never if that one fails or is destroyed.</summary>
    public static Wait For(Routine routine) => new(WaitKind.Routine, target: routine);

    /// <summary>Runs the steps as a part of this coroutine: they are suspended and resumed with it.</summary>
    public static Wait For(IEnumerator<Wait?> steps) => new(WaitKind.Steps, target: steps);
}

internal enum WaitKind
{
    NextFrame,
    EndOfFrame,
    Seconds,
    RealSeconds,
    Condition,
    Token,
    Routine,
    Steps,

    /// <summary>Completes the first time the loop polls it.</summary>
    Nothing,
}
