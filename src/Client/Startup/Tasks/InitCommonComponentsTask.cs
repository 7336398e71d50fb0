/*
 * Sets up what the later start-up tasks build on: a lasting scene object with the update provider,
 * the camera, error handling, the downloader, the serializer and statistics. Handle runs straight
 * through, binds part of the results in the elements manager and leaves the rest in properties,
 * which other tasks copy in their SetContext methods.
 */
using System.Net.NetworkInformation;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Services;
using Client.Startup;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;
using Statistic;
using Systems.Common;
using Systems.Contracts;
using Systems.Initialize;

namespace InitializeTask;

/// <summary>Creates the components that every other task needs.</summary>
public sealed class InitCommonComponentsTask : InitSyncTaskBase
{
    public const string CameraPath = "Camera";

    public Camera Camera { get; private set; } = null!;

    public OrvanEventProvider UpdateProvider { get; private set; } = null!;

    public ErrorController Controller { get; private set; } = null!;

    public IStatisticSystem Statistic { get; private set; } = null!;

    public SlackMessenger Slack { get; private set; } = null!;

    public INetworkDownloader Downloader { get; private set; } = null!;

    public RiziVuderSerializator Serializator { get; private set; } = null!;

    protected override void Handle()
    {
        EngineLog.Log(NetworkInterface.GetIsNetworkAvailable() ? "Network is available" : "Network is not available");
        var common = new SceneObject("CommonComponents");
        common.Loop.Scenes.Keep(common);
        // Coroutines started during this start-up end when this object is destroyed.
        common.Loop.Host = common;
        // This single component is bound below both as IUpdateProvider and as ICoroutineProvider.
        // It lives on the common object and ends with it.
        UpdateProvider = common.Add<OrvanEventProvider>();
        Camera = CameraService.Camera = common.Loop.Assets.Get<Template>(CameraPath).Create<Camera>();
        common.Loop.Scenes.Keep(Camera.Object);
        var settings = CommonSettings.Read(common.Loop.ContentFolder);
        Slack = new SlackMessenger(common.Loop, ElementsManager.Resolve<GamePlatform>(), settings);
        // The controller starts without a window service. InitGuiServiceTask passes one in through
        // SetGui once it exists.
        Controller = new ErrorController(common.Loop, UpdateProvider);
        ErrorHandler.Init(Controller);
        ElementsManager
            .AddInjectObject<IUpdateProvider>(UpdateProvider)
            .AddInjectObject(Slack)
            .AddInjectObject(settings)
            .AddInjectObject<ICoroutineProvider>(UpdateProvider)
            .AddDisposebleObject(Controller, 0)
            .AddGameObject(common, 0)
            .AddGameObject(Camera.Object, 0);

        // The downloader and the serializer are not bound for injection. InitResourceServiceTask
        // takes them from these properties.
        Downloader = ElementsManager.Resolve<GamePlatform>().Network.CreateDownloader(common.Loop);
        Serializator = new RiziVuderSerializator();
        var statistics = StatisticFactory.Create(settings.Statistics);
        Statistic = statistics.CreateSystem();
        // The providers are added before StatisticHandler.Init, so the handler receives a system
        // that already holds all four.
        foreach (var type in new[] { StatisticProviderType.Facebook, StatisticProviderType.AppMetrica, StatisticProviderType.Firebase, StatisticProviderType.AppsFlyer })
        {
            Statistic.AddStatisticSystem(statistics.Create(type));
        }

        StatisticHandler.Init(Statistic);
    }
}
