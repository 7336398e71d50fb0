using Engine.Loop;

namespace Client.Personages;

/// <summary>What a unit does outside battles.</summary>
public interface IExplorerModule
{
    /// <summary>Ends when the unit is idle, without a time limit.</summary>
    IEnumerator<Wait?> WaitForAllActionCompleted();

    /// <summary>Arms or cancels the timer of the idle action.</summary>
    void DowntimeAction(bool cancel);

    void Death();

    void GettingHit();
}
