/*
 * Creates the video, selection and sound services, binds them and registers them for disposal.
 * Handle needs the logic context, the window service and the resource service from earlier tasks.
 * Two audio services are made side by side: one plays through the audio element provider, the
 * other is built on the logic context and the resources.
 */
using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Services;
using Client.Story;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Initialize;
using Systems.Resource.Core.Client;

namespace InitializeTask;

/// <summary>Creates the services for videos, lesson highlights and sounds.</summary>
public sealed class InitOtherServicesTask : InitSyncTaskBase,
    IDependedCondtionContext<InitLogicTask>, IDependedCondtionContext<InitGuiServiceTask>, IDependedCondtionContext<InitResourceServiceTask>
{
    private IClientLogicContext _context = null!;
    private GuiService _gui = null!;
    private ResourceService _resources = null!;
    private AudioElementProvider _audioProvider = null!;

    public VideoService Video { get; private set; } = null!;

    public SelectionService Select { get; private set; } = null!;

    /// <summary>
    /// Only the facade of this service is bound, under its own type. Code that injects
    /// IAudioService gets NewAudio instead.
    /// </summary>
    public IAudioService Audio { get; private set; } = null!;

    /// <summary>The one that is bound as <see cref="IAudioService"/>.</summary>
    public IAudioService NewAudio { get; private set; } = null!;

    public void SetContext(InitLogicTask task) => _context = task.Context;

    public void SetContext(InitGuiServiceTask task) => _gui = task.GuiService;

    public void SetContext(InitResourceServiceTask task)
    {
        _resources = task.ResourceService;
        _audioProvider = task.AudioProvider;
    }

    protected override void Handle()
    {
        var loop = ElementsManager.Resolve<GameLoop>();
        Video = new VideoService(loop);
        ElementsManager.AddInjectObject<IVideoService>(Video).AddDisposebleObject(Video, 2);

        Select = new SelectionService(_gui.Facade, ElementsManager);
        ElementsManager.AddInjectObject(Select).AddDisposebleObject(Select, 2);

        var channels = AudioService.Create(_audioProvider, loop);
        Audio = channels;
        ElementsManager.AddInjectObject(channels.Facade).AddDisposebleObject(channels, 0);

        var sounds = new AudioEngineService(_context, _resources);
        NewAudio = sounds;
        // The property's declared type makes this bind as IAudioService; passing the local
        // variable would bind the concrete class. The same object also serves as
        // ITransitionSounds.
        ElementsManager.AddInjectObject(NewAudio).AddInjectObject<ITransitionSounds>(sounds).AddDisposebleObject(sounds, 0);
        // Nothing resolves this object by type. It is handed to the manager only so that it is
        // disposed with the rest.
        ElementsManager.AddDisposebleObject(new InterfaceSounds(sounds, loop.Input, _gui.Facade), 1);
    }
}
