/*
 * Checks how the static Logger filters by level, buffers text and formats it for the current
 * handler. The tests log messages or run commands, then compare the Lines that the handler
 * received.
 */
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace Logic.Tests.Framework;

public class LoggerTests
{
    [Fact]
    public void LinesAreBuiltOnlyForEnabledLevels()
    {
        var log = new TestLog(LogLogicType.Change);
        Logger.SetHandler(log);

        // Fail throws if its string is ever built, so getting past these calls shows that the
        // level is tested before interpolation.
        Logger.Trace($"{Fail()}", TraceSymbol.Plus);
        Logger.Info($"{Fail()}");
        Logger.SetHandler(new TestLog(LogLogicType.Info));
        Logger.Trace($"{Fail()}");
        Logger.SetHandler(log);
        Logger.WriteLog();
        Assert.Empty(log.Lines);

        // The empty error adds no line: the final list holds just the "lost" entry.
        Logger.Error("", this);
        Logger.WriteLog();
        Logger.Error("lost", this);
        Logger.WriteLog();
        Logger.Clear();
        Assert.Equal(["log with error:  !!!!!!!!!ERROR!!!      message: lost object type = LoggerTests\n"], log.Lines);
    }

    [Fact]
    public void TraceShowsNesting()
    {
        var log = new TestLog(LogLogicType.Trace);
        Logger.SetHandler(log);

        // Plus deepens before printing and Minus prints before stepping back, so the depths run 1,
        // 2, 2, 2, 1.
        foreach (var symbol in new[] { TraceSymbol.Plus, TraceSymbol.Plus, TraceSymbol.None, TraceSymbol.Minus, TraceSymbol.Minus })
        {
            Logger.Trace($"{symbol}", symbol);
        }

        Logger.SetHandler(null);
        Assert.Equal(["log: = Plus\n== Plus\n== None\n== Minus\n= Minus\n"], log.Lines);
    }

    [Fact]
    public void ACommandMayKeepItsChangesOutOfTheLog()
    {
        var host = new TestHost();

        host.Commands.Run(() =>
        {
            host.Changes.AddChange(this, "tick", null, null);
            // The skip ends with this command, so the "move" of the next one is logged.
            Logger.SkipWriteChanges();
        });
        host.Commands.Run(() => host.Changes.AddChange(this, "move", null, null));

        Assert.Equal(["changes: move"], host.Log.Lines);
    }

    private static string Fail() => throw new InvalidOperationException("nobody wants this line");
}
