/*
 * Describes one notification as an immutable record, which the nested Builder assembles step by
 * step from chained calls.
 */
namespace Client.Framework.App;

/// <summary>A notification that the system shows at a set time, even when the game is closed.</summary>
public sealed record NotificationData(string Id, string? Header, string? Message, string? ShortDescription, DateTime ShowTime)
{
    public sealed class Builder(string id)
    {
        private string? _header;
        private string? _message;
        private string? _shortDescription;
        /// <summary>
        /// Remains DateTime.MinValue if no Show method is called; the last call wins.
        /// </summary>
        private DateTime _showTime;

        public Builder SetText(string message)
        {
            _message = message;
            return this;
        }

        public Builder SetHeader(string header)
        {
            _header = header;
            return this;
        }

        public Builder SetShortdescription(string text)
        {
            _shortDescription = text;
            return this;
        }

        /// <summary>Since 1970, UTC.</summary>
        public Builder ShowTimeMiliseconds(long ms) => ShowTime(DateTime.UnixEpoch.AddMilliseconds(ms));

        /// <summary>Relative to the current time.</summary>
        public Builder ShowDuration(long seconds) => ShowTime(DateTime.Now.AddSeconds(seconds));

        public Builder ShowTime(DateTime dateTime)
        {
            // Stored without conversion: milliseconds since 1970 arrive as UTC, a duration as
            // local time.
            _showTime = dateTime;
            return this;
        }

        /// <summary>
        /// Nothing is checked here, so texts that were not set are null in the record. The builder
        /// can be used again, and records built earlier keep their values.
        /// </summary>
        public NotificationData Build() => new(id, _header, _message, _shortDescription, _showTime);
    }
}
