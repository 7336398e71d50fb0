using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;
using TurnBasedLogic.Contracts;

namespace TurnBasedLogic.Core;

public enum TraceSymbol
{
    None = 0,

    /// <summary>This line and those after it stand one level deeper.</summary>
    Plus = 1,

    /// <summary>The lines after this one stand one level higher.</summary>
    Minus = 2,
}

/// <summary>
/// The one log of all logic code. It gathers the trace of the running command or query and hands it, as one text, to the
/// controller of the context that runs.
/// </summary>
public static class Logger
{
    private static readonly StringBuilder _message = new();
    private static ILogController? _controller;
    private static int _tab;
    private static bool _isError;
    private static bool _skip;

    // Asked for a hundred times a command, so the controller tells it only at the beginning.
    private static LogLogicType? _wanted;

    /// <summary>An error line was added since the last <see cref="Clear"/>.</summary>
    public static bool HasError => _isError;

    /// <summary>Somebody reads what <see cref="Trace"/> writes.</summary>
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
    /// Opens a frame; when it closes, the controller and the indent of now are back. A command's views may start a preview
    /// while they change, and what fails after it must still be heard.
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

    /// <summary>A failed sandbox command ends here: nobody but the log learns of it.</summary>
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

    /// <summary>For a command that runs all the time and would fill the log.</summary>
    public static void SkipWriteChanges() => _skip = true;

    /// <summary>Ask it before writing a long line that comes often.</summary>
    public static bool TakesImmediately(LogLogicType type) => _controller?.TakesImmediately(type) ?? false;

    public static void ChangeImmediately(string message) => _controller?.LogImmediately(message, LogLogicType.Change);

    /// <summary>Tells that a view has learnt of a change.</summary>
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

    /// <summary>What becomes of a failed command is the controller's choice; it may throw.</summary>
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

    /// <summary>An interpolated text whose parts are evaluated only when somebody wants to read it.</summary>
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
