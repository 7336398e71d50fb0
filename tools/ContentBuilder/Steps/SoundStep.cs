/*
 * Reads all recipes from the JSON files under sounds, renders each with one shared set of
 * instruments and writes one .sound file per recipe. ReadRecipes gathers the recipes and reports
 * names used twice, then Run hands them in parallel to Play, which renders and codes the takes.
 * Faults in the JSON or in a recipe are reported with a line number, and the other sounds are
 * still made.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using ContentBuilder.Sound;
using Engine.Sound;

namespace ContentBuilder.Steps;

/// <summary>Renders the recipes of sounds and music into files.</summary>
internal sealed class SoundStep : IContentStep
{
    private const string InstrumentFile = "sounds/instruments.json";

    public string Name => "sounds";

    public IReadOnlyList<string> Inputs => ["sounds/*.json"];

    public IReadOnlyList<string> Code => ["tools/ContentBuilder/Sound/*.cs", "src/Engine/Sound/SoundFile.cs", "src/Engine/Sound/SoundClip.cs"];

    public void Run(ContentContext context)
    {
        var instruments = Read<JsonObject>(context, context.Files.Single(file => file.Name == InstrumentFile));
        var recipes = ReadRecipes(context);
        var player = new Player(new Instruments(instruments));
        var instrumentText = Text(instruments);
        // Start the longest first, so the parallel run does not end waiting for one long job.
        Parallel.ForEach(recipes.OrderByDescending(one => one.Recipe.Sections.Count), one =>
        {
            try
            {
                // The full instrument text goes in with the name and recipe, so a change to any
                // instrument changes the input of every sound.
                context.Make($"sounds/{one.Name}.sound", [instrumentText, Text(one.Name), Text(one.Recipe)], file => Play(file, player, one.Name, one.Recipe));
            }
            catch (Exception fault) when (fault is FormatException or JsonException)
            {
                context.Fault(one.File.Path, LineOf(one.File, one.Name), $"{one.Name}: {fault.Message}");
            }
        });
    }

    private static List<(ContentFile File, string Name, Recipe Recipe)> ReadRecipes(ContentContext context)
    {
        var found = new Dictionary<string, (ContentFile File, string Name, Recipe Recipe)>();
        foreach (var file in context.Files.Where(file => file.Name != InstrumentFile))
        {
            foreach (var (name, recipe) in Read<Recipe>(context, file))
            {
                // The first definition of a name is kept; later ones are only reported, so no two
                // parallel jobs write the same file.
                if (!found.TryAdd(name, (file, name, recipe)))
                {
                    context.Fault(file.Path, LineOf(file, name), $"the sound '{name}' is also defined in content/{found[name].File.Name}");
                }
            }
        }

        return [.. found.Values];
    }

    private static byte[] Text<T>(T value) => JsonSerializer.SerializeToUtf8Bytes(value);

    private static void Play(BinaryWriter file, Player player, string name, Recipe recipe)
    {
        // Takes are numbered from 1, and the number is passed to the player with the recipe. The
        // query is lazy: rendering happens when the list is built in the next statement.
        var takes = Enumerable.Range(1, recipe.Takes).Select(take => Coder.Code(player.Play(name, recipe, take), recipe.Loop));
        SoundFile.Write(file, new SoundClip(name, recipe.Loop, [.. takes]));
    }

    private static Dictionary<string, T> Read<T>(ContentContext context, ContentFile file)
    {
        try
        {
            return Instruments.Parse<Dictionary<string, T>>(File.ReadAllBytes(file.Path));
        }
        catch (JsonException fault)
        {
            // JsonException counts lines from 0, while faults count from 1. The empty result lets
            // the remaining files be read, so further faults show up in the same run.
            context.Fault(file.Path, (fault.LineNumber ?? 0) + 1, fault.Message);
            return [];
        }
    }

    private static int LineOf(ContentFile file, string name) =>
        Math.Max(0, Array.FindIndex(File.ReadAllLines(file.Path), line => line.Contains($"\"{name}\""))) + 1;
}
