namespace Client.Flow;

/// <summary>The countdown that screens show for everything that resets daily.</summary>
public interface ITimeModel
{
    /// <summary>Seconds until the next midnight UTC.</summary>
    long DailySeconds { get; }

    /// <summary>The next midnight in Unix seconds.</summary>
    long NextDay { get; }
}
