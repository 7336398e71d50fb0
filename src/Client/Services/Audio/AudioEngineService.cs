/*
 * Builds an audio engine around a container object that is kept across scene changes, and plays
 * sounds by id on that container. Subscriptions to the sound and music settings pass the switches
 * to SoundSwitches, which stores them and sets the mixer. Dispose ends these subscriptions before
 * it clears and destroys the container.
 */
using System.Numerics;
using Base;
using Client.Framework.Resources;
using Client.Framework.Windows.States;
using Client.Scenes;
using Engine.Objects;
using RiziVuder.Logic;
using Systems.Common;

namespace Client.Services;

/// <summary>Plays the sounds of the meta game through the audio engine, and keeps the mixer in step with the player's switches.</summary>
public sealed class AudioEngineService : IAudioService, ITransitionSounds, IDisposable
{
    private const string ContainerId = "system_MetaUIAudioContainer";

    private readonly SceneObject _container;
    private readonly AudioEngine _audioEngine;
    private readonly DisposableList _subscriptions = [];

    public AudioEngineService(IClientLogicContext context, IResourceService resourceService)
    {
        _container = resourceService.GetSync<SceneObject>(ContainerId)!;
        _container.Transform.Position = Vector3.Zero;
        _container.SetActive(true);
        var loop = _container.Loop;
        loop.Scenes.Keep(_container);

        // The container must hold at least one definition, as the engine is built from the first.
        // Initialize needs the finished engine, so it runs afterwards, for the first definition
        // too.
        var definitions = _container.GetAllInChildren<AudioDefinitionContainer>();
        _audioEngine = new AudioEngine(definitions[0]);
        definitions.ForEach(one => one.Initialize(resourceService, _audioEngine));

        var settings = context.State.SettingsState;
        _subscriptions.Add(settings.SoundOff.Subscribe(isOff => SoundSwitches.SetSoundOff(loop, isOff)));
        _subscriptions.Add(settings.MusicOff.Subscribe(isOff => SoundSwitches.SetMusicOff(loop, isOff)));
    }

    public void Play(string id) => _audioEngine.Play(id, _container);

    /// <summary>
    /// Unlike the public Play, this looks the id up first and returns false for an unknown one
    /// without playing anything.
    /// </summary>
    bool ITransitionSounds.Play(string id)
    {
        var isKnown = _audioEngine.Contains(id, _container);
        if (isKnown)
        {
            Play(id);
        }

        return isKnown;
    }

    public void Dispose()
    {
        _subscriptions.Dispose();
        _audioEngine.ClearAudioBase(_container);
        _container.Destroy();
    }
}
