/*
 * Creates a container that is kept across scene changes and fills it with one audio source per
 * numbered channel template. The sources are handed to the facade, which plays the elements that
 * Play loads from the provider.
 */
using Assets.Core.Audio;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using Engine.Templates;
using Systems.Resource.Core.Client;

namespace Client.Services;

/// <summary>Plays audio elements on a fixed set of numbered channels.</summary>
public sealed class AudioService : IAudioService, IDisposable
{
    private const string ContainerPath = "Audio/Container";
    private const string SourcesFolder = "Audio/Sources/";

    private readonly AudioElementProvider _provider;
    private readonly SceneObject _container;

    private AudioService(AudioElementProvider provider, GameLoop loop)
    {
        _provider = provider;
        _container = loop.Assets.Get<Template>(ContainerPath).Create();
        loop.Scenes.Keep(_container);
        // Counts up from 1 and stops at the first missing template: with Channel.1, Channel.2 and
        // Channel.4 there are two channels. The sequence is lazy, so the sources are created only
        // as the facade enumerates it, and the container must exist by then.
        var channelNames = Enumerable.InfiniteSequence(1, 1)
            .Select(number => $"Channel.{number}")
            .TakeWhile(name => loop.Assets.Has<Template>(SourcesFolder + name));
        Facade = new AudioFacade(channelNames.Select(CreateChannel));
    }

    public AudioFacade Facade { get; }

    public static AudioService Create(AudioElementProvider resource, GameLoop loop) => new(resource, loop);

    /// <summary>Ignores an id that the provider doesn't know.</summary>
    public void Play(string id)
    {
        if (_provider.HasResource(id))
        {
            Facade.Play(_provider.LoadSync(id));
        }
    }

    public void Dispose() => _container.Destroy();

    private AudioSource CreateChannel(string name)
    {
        var source = _container.Loop.Assets.Get<Template>(SourcesFolder + name).Create<AudioSource>(_container);
        source.Object.Name = name;
        return source;
    }
}
