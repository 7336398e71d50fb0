/*
 * Starts a complete game over a temporary folder and looks up packaged assets of several types by
 * name through its resource service. The successful lookups come first, because the log check
 * between the two halves demands that no "does not exist" line has been written yet. The lookups
 * after it fail on purpose, and the final checks read the lines they left in the log.
 */
using Client.Framework.Resources;
using Client.Tests.Startup;
using Core.Audio;
using Engine.Animation;
using Engine.Assets;
using Engine.Objects;
using Engine.Text;
using Systems.Resource.Core.Client;

namespace Client.Tests.Framework.Resources;

public sealed class PackagedTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("game").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void PackagedAssetsAreFoundByNameAndMissingOnesAreReportedAndReplaced()
    {
        using var game = new TestGame(_folder).Start();
        var resources = game.Services.Resolve<IResourceService>();

        Assert.Equal("blade_portrait", resources.GetSync<Picture>(ResourceUtility.BuildId("blade", ResourceType.Portrait))!.Name);
        Assert.Equal("sootling", resources.GetSync<Picture>("sootling")!.Name);
        Assert.Equal("click", resources.GetSync<AudioElement>("click")!.Clip!.Name);
        Assert.Equal("Inter-Bold", resources.GetSync<Font>("Inter-Bold")!.Name);
        Assert.NotNull(resources.GetSync<Material>("Grey"));
        Assert.NotNull(resources.GetSync<SceneObject>("fx_Heal"));
        Assert.Equal("ribbon", resources.GetSync<SceneObject>("ribbon")!.Get<PuppetRenderer>()!.Puppet!.Shape.Name);
        // A null name is an empty request, not a missing asset: it gives null and logs nothing.
        Assert.Null(resources.GetSync<Picture>(null));
        Assert.DoesNotContain(game.Lines, line => line.Contains("does not exist"));

        // An unknown font name yields the default font, while an unknown scene object yields null;
        // both are logged.
        Assert.Equal("Inter-Medium", resources.GetSync<Font>("Runes")!.Name);
        Assert.Null(resources.GetSync<SceneObject>("nothing"));
        Assert.Contains(game.Lines, line => line.Contains("missing Font. label id = font id = Runes. Load default font"));
        Assert.Contains(game.Lines, line => line.Contains("Resource id = nothing type = SceneObject does not exist"));
    }
}
