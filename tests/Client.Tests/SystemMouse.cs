/*
 * Finds the window of a process once, keeps its id and size, and turns points given as shares of
 * the window into pixels for each press. Every action is one xdotool command line that Run waits
 * for. The size is not read again, so the window must keep it.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;

namespace Client.Tests;

/// <summary>Sends real mouse events to another process's window through xdotool.</summary>
internal sealed class SystemMouse
{
    private readonly string _window;
    private readonly Vector2 _size;

    /// <summary>Waits until the process shows a window.</summary>
    public SystemMouse(int processId)
    {
        // If several windows match, the first line of the output decides.
        _window = Run($"search --sync --onlyvisible --pid {processId}").Split('\n')[0];
        // Each line reads like WIDTH=800, and each value must be a whole number.
        var geometry = Run($"getwindowgeometry --shell {_window}").Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(line => line.Split('='))
            .ToDictionary(pair => pair[0], pair => int.Parse(pair[1], CultureInfo.InvariantCulture));
        _size = new Vector2(geometry["WIDTH"], geometry["HEIGHT"]);
    }

    /// <param name="point">In shares of the window's width and height.</param>
    public void Hold(Vector2 point, double seconds) =>
        Run($"mousemove --window {_window} {point.X * _size.X:0} {point.Y * _size.Y:0} sleep 0.1 mousedown 1 sleep {seconds} mouseup 1");

    /// <summary>
    /// Taking a FormattableString lets the numbers be written invariantly, so half a second is 0.5
    /// even where the culture writes 0,5.
    /// </summary>
    private static string Run(FormattableString command)
    {
        using var tool = Process.Start(new ProcessStartInfo("xdotool", FormattableString.Invariant(command)) { RedirectStandardOutput = true })!;
        // The limit includes the time the button is held.
        if (!tool.WaitForExit(TimeSpan.FromSeconds(60)))
        {
            tool.Kill();
            throw new TimeoutException($"xdotool {command} does not end");
        }

        return tool.StandardOutput.ReadToEnd();
    }
}
