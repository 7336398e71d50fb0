/*
 * Runs the content builder on a small project in a temporary folder and checks what is rebuilt,
 * what is kept and what is removed. Two steps serve as the pipeline: one turns word files into
 * upper and lower case outputs and joins them in "all", the other copies "all" to "index". The
 * work that really ran is logged in _ran, which Expect compares and clears, so each check covers
 * the builds since the last one.
 */
using System.Text;
using ContentBuilder;

namespace Content.Tests;

public sealed class BuilderTests : IDisposable
{
    private readonly string _project = Directory.CreateTempSubdirectory("builder").FullName;
    private readonly List<string> _ran = [];
    private readonly Step _words;
    private readonly Step _index;

    public BuilderTests()
    {
        // This step depends on source files and the next one on this step's result, so both ways
        // to trigger a rebuild are covered.
        _words = new Step("words", ["words/*.txt"], [], MakeWords);
        _index = new Step("index", [], ["words"], context =>
        {
            _ran.Add("index");
            context.Write("index", File.ReadAllBytes(Path.Combine(context.BuiltFolder, "all")));
        });
        Author("words/a.txt", "A");
        Author("words/b.txt", "B");
    }

    private string Target => Path.Combine(_project, "built");

    public void Dispose() => Directory.Delete(_project, recursive: true);

    [Fact]
    public void OnlyChangedSourcesAreRebuilt()
    {
        Assert.True(Build());
        Expect("words", "a", "b", "index");
        Assert.Equal("AB", File.ReadAllText(Path.Combine(Target, "index")));

        Assert.True(Build());
        // No arguments means an empty log: with nothing changed, not even the steps themselves may
        // run.
        Expect();

        Author("words/b.txt", "BB");
        Assert.True(Build());
        // The step runs again as a whole, but the outputs of "a" come from the cache, so "a" is
        // absent from the log.
        Expect("words", "b", "index");
        Assert.Equal("ABB", File.ReadAllText(Path.Combine(Target, "index")));

        // A removed source's output is deleted; a deleted output is rebuilt.
        File.Delete(Path.Combine(_project, "content", "words", "b.txt"));
        File.Delete(Path.Combine(Target, "a.upper"));
        Assert.True(Build());
        Assert.Equal(["a.lower", "a.upper", "all", "index"], Directory.EnumerateFiles(Target).Select(Path.GetFileName).Order());
    }

    [Fact]
    public void ContentErrorFailsTheBuildUntilFixed()
    {
        Author("words/b.txt", "");
        Assert.False(Build());
        // The second build has unchanged input and must still fail, so a failed run may not be
        // remembered as done.
        Assert.False(Build());

        Author("words/b.txt", "B");
        Assert.True(Build());
    }

    // Both files of a word have the same source.
    [Fact]
    public void OutputsOfOneSourceAreKeptDistinct()
    {
        Build();
        // With the outputs gone, the second build has to restore them from sources that are equal
        // for both files. If the output name played no part in the lookup, one file could get the
        // other's text.
        Directory.Delete(Target, recursive: true);
        Build();

        Assert.StartsWith("A", File.ReadAllText(Path.Combine(Target, "a.upper")));
        Assert.StartsWith("a", File.ReadAllText(Path.Combine(Target, "a.lower")));
    }

    private void MakeWords(ContentContext context)
    {
        _ran.Add("words");
        var all = "";
        foreach (var file in context.Files)
        {
            var name = Path.GetFileNameWithoutExtension(file.Name);
            var word = File.ReadAllText(file.Path);
            all += word;
            if (word.Length == 0)
            {
                context.Fault(file.Path, 1, "no word");
            }

            // Including the folder makes this run's cache keys unique on this machine.
            byte[][] sources = [Encoding.UTF8.GetBytes(_project + word)];
            context.Make(name + ".upper", sources, output =>
            {
                // Logged inside the callback, so it shows that the output was really made and not
                // taken from the cache. The lower case output logs nothing, which keeps it to one
                // entry per word.
                _ran.Add(name);
                output.Write(word.ToUpperInvariant().ToCharArray());
            });
            context.Make(name + ".lower", sources, output => output.Write(word.ToLowerInvariant().ToCharArray()));
        }

        context.Write("all", Encoding.UTF8.GetBytes(all));
    }

    private void Author(string name, string text)
    {
        var path = Path.Combine(_project, "content", name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    private bool Build()
    {
        Directory.CreateDirectory(Target);
        // The steps are passed in the wrong order on purpose: "index" reads "all", so the build
        // works only if After decides the order.
        return new Builder(_project, Target).Run([_index, _words]);
    }

    private void Expect(params string[] ran)
    {
        Assert.Equal(ran, _ran);
        _ran.Clear();
    }

    private sealed class Step(string name, string[] inputs, string[] after, Action<ContentContext> run) : IContentStep
    {
        public string Name => name;

        public IReadOnlyList<string> Inputs => inputs;

        public IReadOnlyList<string> After => after;

        public void Run(ContentContext context) => run(context);
    }
}
