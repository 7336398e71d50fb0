using System.Runtime.InteropServices;
using System.Text;
using Engine.Graphics;

namespace Desktop;

/// <summary>What the program prints, and the terminal that it was started from, if there is one.</summary>
internal static partial class Terminal
{
    private const uint ParentProcess = uint.MaxValue;
    private const int StandardOutput = -11;
    private const int StandardError = -12;
    private const int DiskFile = 1;
    private const int Pipe = 3;

    /// <summary>Lets the program go on when its output can't be written, as on a full disk or to a closed terminal.</summary>
    public static void Open()
    {
        Console.SetOut(new ForgivingWriter(Console.OpenStandardOutput()));
        Console.SetError(new ForgivingWriter(Console.OpenStandardError()));
    }

    /// <summary>
    /// Windows gives a program with windows of its own no terminal, so that none opens beside the game. This joins that of the parent. The
    /// program then ends with it, so a game that is being played stays apart.
    /// </summary>
    public static void Join()
    {
        if (!OperatingSystem.IsWindows())
        {
            return;
        }

        // Joining replaces all outputs, also those that lead to a file or another program.
        var redirected = ((int[])[StandardOutput, StandardError])
            .Select(name => (Name: name, Handle: GetStdHandle(name)))
            .Where(output => GetFileType(output.Handle) is DiskFile or Pipe)
            .ToList();
        AttachConsole(ParentProcess);
        redirected.ForEach(output => SetStdHandle(output.Name, output.Handle));
        Open();
    }

    /// <summary>Answers a question that was asked on the command line.</summary>
    public static void Answer(string text)
    {
        Join();
        Console.WriteLine(text);
        if (Console.OpenStandardOutput() == Stream.Null)
        {
            GameWindow.ShowMessage("Lanternfolk", text);
        }
    }

    /// <summary>Says why the game doesn't start.</summary>
    /// <param name="isWatched">Whether to open a window if there is no terminal, as after a click on the game's icon. It waits for a player to close it.</param>
    public static void Refuse(string reason, bool isWatched)
    {
        Join();
        Console.Error.WriteLine(reason);
        if (Console.IsErrorRedirected && isWatched)
        {
            GameWindow.ShowMessage("Lanternfolk", reason);
        }
    }

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(uint process);

    [LibraryImport("kernel32")]
    private static partial nint GetStdHandle(int name);

    [LibraryImport("kernel32")]
    private static partial int SetStdHandle(int name, nint handle);

    [LibraryImport("kernel32")]
    private static partial int GetFileType(nint handle);

    private sealed class ForgivingWriter(Stream output) : TextWriter
    {
        private readonly StreamWriter _output = new(output, Console.OutputEncoding) { AutoFlush = true };

        public override Encoding Encoding => _output.Encoding;

        public override void Write(char value) => Write([value], 0, 1);

        public override void Write(char[] buffer, int index, int count)
        {
            try
            {
                _output.Write(buffer, index, count);
            }
            catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
            {
                // There is nowhere left to report it.
            }
        }
    }
}
