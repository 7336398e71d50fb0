/*
 * Finds the commands by reflection, runs the one named by the first argument with the rest of
 * them, and turns the outcome into exit code 0 or 1.
 */
using Engine.Loop;
using Harness;
using Preview;

// IsClass leaves out the interface itself; a command needs a public constructor without
// parameters.
var commands = typeof(IPreviewCommand).Assembly.GetTypes()
    .Where(type => type.IsClass && typeof(IPreviewCommand).IsAssignableFrom(type))
    .Select(type => (IPreviewCommand)Activator.CreateInstance(type)!)
    .OrderBy(command => command.Name)
    .ToList();

var arguments = new PreviewArguments(args.Skip(1));
if (commands.Find(command => command.Name == args.FirstOrDefault()) is not { } chosen || arguments.Fault != null)
{
    Console.Error.WriteLine(arguments.Fault);
    Console.Error.WriteLine("Draws what the game shows to a PNG, without a window:");
    commands.ForEach(command => Console.Error.WriteLine($"  {command.Name} {command.Usage}"));
    Console.Error.WriteLine("Always: --size 1920x1080 (units), --scale 1 (pixels to a unit), --lang ru, --player new|beginner|midgame|late, and last the file to write; a .wav file gets the sound of play or room");
    return 1;
}

var hasErrors = false;
EngineLog.Written += entry => hasErrors |= entry.Level is not (LogLevel.Log or LogLevel.Warning);
try
{
    // Run comes first, so hasErrors is read after it: a result of 0 with a logged error still
    // exits with 1.
    return chosen.Run(arguments) != 0 || (hasErrors && !chosen.ChecksLog) ? 1 : 0;
}
catch (Exception fault) when (fault is PlayFailedException or FileNotFoundException or FormatException)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}
