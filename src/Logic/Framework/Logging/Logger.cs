using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;
using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

public enum TraceSymbol
{
    None = 0,

    /// <summary>Indents this line and the following ones by one level.</summary>
    Plus = 1,

    /// <summary>Unindents the following lines by one level.</summary>
    Minus = 2,
}

/// <summary>
/// The global logger of the logic. It collects the trace of the running command or query and passes it as one string to the running
/// context's controller.
/// </summary>
public static class Logger
{
    private static readonly StringBuilder _message = new();
    private static ILogController? _controller;
    private static int _tab;
    private static bool _isError;
    private static bool _skip;

    // Cached at the start, because it is read about a hundred times per command.
    private static LogLogicType? _wanted;

    /// <summary>An error line was added since the last <see cref="Clear"/>.</summary>
    public static bool HasError => _isError;

    /// <summary>Whether the controller wants the output of <see cref="Trace"/>.</summary>
    public static bool IsTracing => Wants(LogLogicType.Trace);

    public static void SetHandler(ILogController? controller)
    {
        _wanted = controller?.LogType;
        if (controller == _controller)
        {
            return;
        }

        // What was traced so far belongs to the context that was running.
        WriteLog();
        Clear();
        _controller = controller;
    }

    /// <summary>
    /// Opens a scope that restores the current controller and indent when it closes. A view may start a preview while a command's changes
    /// are applied, and later failures must still be logged.
    /// </summary>
    internal static Frame OpenFrame() => new(_controller, _tab);

    /// <summary>The text is built only for a controller that wants it.</summary>
    public static void Trace(LazyText<TraceLevel> message, TraceSymbol updateTab = TraceSymbol.None)
    {
        if (Wants(LogLogicType.Trace))
        {
            AddLine(message.ToString(), updateTab);
        }
    }

    /// <inheritdoc cref="Trace"/>
    public static void Info(LazyText<InfoLevel> message, TraceSymbol updateTab = TraceSymbol.None)
    {
        if (Wants(LogLogicType.Info))
        {
            AddLine(message.ToString(), updateTab);
        }
    }

    public static void Error(string message, object obj)
    {
        _isError = true;
        if (message.Length > 0)
        {
            AddLine($"!!!!!!!!!ERROR!!!      message: {message} object type = {obj.GetType().Name}", TraceSymbol.None);
        }
    }

    /// <summary>Logs a failed sandbox command; the exception is not reported anywhere else.</summary>
    public static void ErrorEmulate(Exception e)
    {
        _isError = true;
        _message.Append("Ошибка эмуляции message = ").Append(e.Message).Append(" stackTrace = \n").Append(e.StackTrace);
        WriteLog();
        Clear();
    }

    public static void WriteLog()
    {
        if (_message.Length == 0)
        {
            return;
        }

        var text = _message.ToString();
        _message.Clear();
        _controller?.Log(text, _isError);
    }

    public static void Clear()
    {
        _message.Clear();
        _isError = false;
    }

    public static void WriteChanges(Func<string[]> message)
    {
        if (_skip)
        {
            _skip = false;
            return;
        }

        if (!Wants(LogLogicType.Change))
        {
            return;
        }

        var changes = message();
        if (changes.Length > 0)
        {
            _controller!.LogChanges(changes);
        }
    }

    /// <summary>Keeps the changes of a frequent command out of the log.</summary>
    public static void SkipWriteChanges() => _skip = true;

    /// <summary>Check this before building a long or frequent line.</summary>
    public static bool TakesImmediately(LogLogicType type) => _controller?.TakesImmediately(type) ?? false;

    public static void ChangeImmediately(string message) => _controller?.LogImmediately(message, LogLogicType.Change);

    /// <summary>Logs that a change was applied to a view.</summary>
    public static void ApplyImmediately(string change)
    {
        if (TakesImmediately(LogLogicType.Change))
        {
            ChangeImmediately("Apply " + change);
        }
    }

    public static void InfoImmediately(string message) => _controller?.LogImmediately(message, LogLogicType.Info);

    public static void TraceImmediately(string message) => _controller?.LogImmediately(message, LogLogicType.Trace);

    public static void ErrorImmediately(string message) => _controller?.LogImmediately(message, LogLogicType.Error);

    /// <summary>Passes a failed command's exception to the controller, which may throw.</summary>
    public static void Exception(Exception exception, string nameCommand, object[] args) =>
        _controller?.Exeption(exception, nameCommand, args);

    private static bool Wants(LogLogicType type) => _wanted >= type;

    private static void AddLine(string text, TraceSymbol updateTab)
    {
        if (text.Length == 0)
        {
            return;
        }

        if (updateTab == TraceSymbol.Plus)
        {
            _tab++;
        }

        _message.Append('=', Math.Max(0, _tab)).Append(' ').Append(text).Append('\n');
        if (updateTab == TraceSymbol.Minus)
        {
            _tab--;
        }
    }

    internal readonly struct Frame(ILogController? controller, int tab) : IDisposable
    {
        public void Dispose()
        {
            SetHandler(controller);
            _tab = tab;
        }
    }

    /// <summary>Names the log level of a <see cref="LazyText{TLevel}"/>.</summary>
    public interface ILevel
    {
        static abstract LogLogicType Type { get; }
    }

    public readonly struct TraceLevel : ILevel
    {
        public static LogLogicType Type => LogLogicType.Trace;
    }

    public readonly struct InfoLevel : ILevel
    {
        public static LogLogicType Type => LogLogicType.Info;
    }

    /// <summary>An interpolated string that is evaluated only if its log level is enabled.</summary>
    [InterpolatedStringHandler]
    public ref struct LazyText<TLevel>
        where TLevel : struct, ILevel
    {
        private DefaultInterpolatedStringHandler _text;

        public LazyText(int literalLength, int formattedCount, out bool isWanted)
        {
            isWanted = Wants(TLevel.Type);
            if (isWanted)
            {
                _text = new(literalLength, formattedCount, CultureInfo.InvariantCulture);
            }
        }

        public void AppendLiteral(string value) => _text.AppendLiteral(value);

        public void AppendFormatted<T>(T value) => _text.AppendFormatted(value);

        public override string ToString() => _text.ToStringAndClear();
    }
}
