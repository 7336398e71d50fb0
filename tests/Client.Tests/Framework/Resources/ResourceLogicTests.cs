/*
 * Runs a ResourceLogic on the loop and contexts of a started game, but gives it providers that
 * only write down what they are asked. Loads appear in the shared list as "+name" and releases as
 * "-name", so the test reads the cache's behaviour from the order of commands and notes. The game
 * loop has to advance after each CacheInitBundles, which runs as a routine on that loop.
 */
using Base;
using Client.Framework.Resources;
using Client.Tests.Startup;
using Engine.Assets;
using Engine.Templates;
using RiziVuder.Logic;
using Systems.Resource.Core;
using Systems.Resource.Core.Client;

namespace Client.Tests.Framework.Resources;

public sealed class ResourceLogicTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("game").FullName;
    private readonly List<string> _notes = [];

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void CachedUnitArtTracksThePlayersUnits()
    {
        using var game = new TestGame(_folder).Start();
        var context = game.Services.Resolve<IClientLogicContext>();
        var storage = new ResourceStorage(game.Loop, new EditorCacheProvider(), new ResourceSettings());
        storage.Init([], [], "");
        var facade = new ResourceFacade(game.Loop, null!, storage, null!);
        // Both spies write to one list, so a note tells the name but not whether a picture or a
        // template was wanted.
        facade.Providers.SetProvider<Spy<Picture>, Picture>(new(_notes));
        facade.Providers.SetProvider<Spy<Template>, Template>(new(_notes));
        using var logic = new ResourceLogic(game.Loop, facade, context, game.Services.Resolve<IEmulateLogicContext>());

        game.Loop.Start(logic.CacheInitBundles(needed: false, null));
        game.Advance(1);
        Assert.Empty(_notes);

        game.Loop.Start(logic.CacheInitBundles(needed: true, null));
        game.Advance(1);
        // Except leaves the expected names that were not noted, so an empty result means all four
        // were loaded; further loads are allowed.
        Assert.Empty(new[] { "+blade", "+blade_familiar", "+blade_familiar_silhouette", "+blade_sprite" }.Except(_notes));
        // One of the prizes that a wish shows.
        Assert.Contains("+wing_thrower", _notes);
        Assert.DoesNotContain("+wing_thrower_sprite", _notes);

        // Emptied so that the exact comparison below sees only what the two commands cause.
        _notes.Clear();
        game.Loop.Enter(() => context.Commands.SetUnitExplorer(0, context.State.UnitsState.LastTeam[1901]));
        game.Loop.Enter(() => context.Commands.AddUnitShards(1904, 1));
        Assert.Equal(["-blade_sprite"], _notes.Where(note => note.Contains("blade")));
        Assert.Contains("+" + context.Static.UnitsStatic.Units[1904].OrvanId, _notes);
    }

    /// <summary>Provides every name and records what is loaded and released.</summary>
    private sealed class Spy<T>(List<string> notes) : ILoadedResourceProvider<T>
        where T : class
    {
        public T? DefaultResource => null;

        public bool HasResource(string name) => true;

        public bool HasSyncLoad(string name) => false;

        /// <summary>
        /// The callback is not invoked, so no load finishes; the note is the whole effect.
        /// </summary>
        public void LoadResource(string name, bool cached, Action<T?> callback, int? customPriority = null) => notes.Add("+" + name);

        public void UnloadResource(string id) => notes.Add("-" + id);

        public T? LoadSync(string name) => null;

        public IObservableValue<T?> LoadAsync(string name, int? customPriority = null) => new ObservableValue<T?>(null);

        public void Dispose()
        {
        }
    }
}
