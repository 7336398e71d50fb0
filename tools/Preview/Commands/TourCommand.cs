/*
 * Plays the routes of the tour once for every pair of language and size, prints the count of
 * pictures and faults for each, and returns the sum of the faults. A new Tour with its own folder
 * is made for each pair, so the pictures of one do not replace those of another.
 */
using Harness.Tours;

namespace Preview.Commands;

/// <summary>Writes a screenshot of every window, state and room, and reports the faults that it finds on them.</summary>
internal sealed class TourCommand : IPreviewCommand
{
    public string Name => "tour";

    public string Usage => "[--only AREA[.ROUTE]] FOLDER: every window, state and room, in all languages and sizes unless --lang or --size picks one";

    public bool ChecksLog => true;

    public int Run(PreviewArguments arguments)
    {
        var only = arguments["only"];
        // The name is matched by its beginning, regardless of case. Without --only the empty text
        // matches every route.
        var chosen = Tour.Routes.Where(route => route.Name.StartsWith(only ?? "", StringComparison.OrdinalIgnoreCase)).ToList();
        if (chosen.Count == 0)
        {
            Console.Error.WriteLine("The routes are: " + string.Join(", ", Tour.Routes.Select(route => route.Name)));
            return 1;
        }

        var faults = 0;
        // An option given by the user replaces the whole list with that one value; the sizes below
        // work the same way.
        foreach (var language in arguments["lang"] == null ? Tour.Languages : [arguments.Language])
        {
            foreach (var size in arguments["size"] == null ? Tour.Sizes : [arguments.Size])
            {
                var folder = Path.Combine(arguments.Output, $"{language}-{size.X}x{size.Y}");
                var tour = new Tour(language, size, folder);
                if (only == null)
                {
                    tour.PlayAll();
                }
                else
                {
                    chosen.ForEach(route => tour.Play(route.Name, route.Play));
                }

                Console.WriteLine($"{folder}: {tour.StopCount} pictures, {tour.Faults.Count} faults");
                tour.Faults.ToList().ForEach(Console.Error.WriteLine);
                faults += tour.Faults.Count;
            }
        }

        // Zero means that no fault was found.
        return faults;
    }
}
