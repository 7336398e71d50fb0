/*
 * Runs a list of script impacts one after another in a single battle and compares the music heard
 * after each step. The steps build on each other: "music_battle" with priority 1 cannot replace
 * "music_master" with 2, and it stays silent even after the empty id has ended the music.
 * Reordering them changes the expected results.
 */
using System.Text.Json.Nodes;
using Client.Tests.Battle;
using Engine.Sound;
using Harness;
using RiziVuder.Data;

namespace Client.Tests.Scenes;

public sealed class ScriptSoundTests
{
    [Fact]
    public void ScriptsChangeTheMusicByPriorityAndStartAndStopSounds()
    {
        (JsonNode Impact, string Playing)[] steps =
        [
            (Music("music_battle", 0), "music_battle"),
            (Music("music_master", 2), "music_master"),
            (Music("music_battle", 1), "music_master"),
            (Music("", 0), ""),
            (Music("music_battle", 1), ""),
            (Sound("music_battle", state: 2), ""),
            (Sound("music_battle", state: 0), "music_battle"),
            (Sound("music_battle", state: 1), ""),
        ];
        using var arena = new Arena([Arena.Blade], _ => steps.Select(step => step.Impact));
        var scene = Fighter.Members[0].Object.Scene;

        // Evaluated lazily, so the scripts run when ToList goes through the steps. Enumerating
        // this twice would run them twice.
        var played = steps.Select((_, index) =>
        {
            arena.RunScript(index);
            arena.Game.Run(2);
            return string.Join(' ', scene.GetAll<AudioSource>().Where(source => source.IsPlaying).Select(source => source.Clip!.Name).Where(name => name.StartsWith("music_")));
        });

        Assert.Equal(steps.Select(step => step.Playing), played.ToList());
    }

    private static JsonNode Music(string id, int priority) => Arena.Impact(ImpactType.ImpChangeMusic, ("orvan_id", id), ("priority", priority));

    private static JsonNode Sound(string id, int state) => Arena.Impact(ImpactType.ImpSoundControl, ("orvan_id", id), ("state", state));
}
