/*
 * Sets up a window service of its own inside a running test game and records what happens to its
 * windows. The constructor registers a template for each model type, makes this object injectable
 * and then creates the service, which reads its window paths from here. Tests open windows with
 * Show or act through Do, and the probe view, part, widget and transition write their phases to
 * the shared Journal. Commands that the service sends to the game logic land in the same list, so
 * the order between the two can be checked.
 */
using System.Reflection;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Story;
using Engine.Objects;
using Harness;
using InitializeTask;
using RiziVuder.Logic;
using Systems.Contracts;
using Systems.Transitions;

namespace Client.Tests.Framework.Windows;

/// <summary>A second window service in a running game, with windows that write each phase to a journal.</summary>
internal sealed class ProbeWindows : IViewPaths, IDisposable
{
    /// <summary>
    /// Maps each model type to the template of its view. The constructor fills it before the
    /// service is created.
    /// </summary>
    private readonly Dictionary<Type, string> _paths = [];

    public ProbeWindows()
    {
        // The templates below name ProbeView and its companions, so their types have to be known
        // first.
        Game.Content.Templates.AddTypes(typeof(ProbeWindows).Assembly);
        Add<Hall>("Persistent hall");
        Add<Shop>("Persistent shop");
        Add<Map>("Persistent");
        Add<Dialog>("Screen dialog yes");
        Add<Notice>("Screen");
        // This model uses a screen of the game itself and not a probe template, so its view writes
        // nothing to the journal through ProbeView.
        _paths[typeof(VideoModel)] = "Gui/Screens/VideoScreen";
        // The probe components ask for this object by injection, so it is registered before any
        // window can open.
        Game.Services.AddInjectObject(this);
        Game.Loop.Enter(() => Gui = InitGuiServiceTask.CreateService(this, Game.Services, Game.Services.Resolve<IUpdateProvider>()));
        // The proxy is both the interface and a CommandRecorder, which is why it can be cast to
        // receive the journal.
        var context = DispatchProxy.Create<IClientLogicContext, CommandRecorder>();
        ((CommandRecorder)context).Journal = Journal;
        Gui.SetContext(context);
    }

    public TestPlayer Player { get; } = TestPlayer.Start();

    public OffscreenGame Game => Player.Game;

    public GuiService Gui { get; private set; } = null!;

    public List<string> Journal { get; } = [];

    /// <summary>The model types of the windows that have a view, from back to front.</summary>
    public string Open => string.Join(' ', Gui.Facade.LoadedWindows.OrderBy(window => window.View!.Object.SiblingIndex).Select(window => window.Id.Name));

    public IReadOnlyDictionary<Type, string> Paths => _paths;

    /// <summary>
    /// A window's id is its model type, so each type maps to itself.
    /// </summary>
    public IReadOnlyDictionary<Type, Type> Ids => _paths.Keys.ToDictionary(type => type);

    public Type RootWindow => typeof(Hall);

    /// <summary>
    /// No window is registered for this type.
    /// </summary>
    public Type CheatWindow => typeof(void);

    public GuiServiceData<T> Show<T>(bool skipLogic = false)
        where T : class, IWindowViewModel, new()
    {
        var window = Gui.GetData<T>();
        Do(() => window.Show(null, skipLogic));
        return window;
    }

    /// <summary>Acts and runs frames until all window changes have ended.</summary>
    public void Do(Action action)
    {
        Game.Loop.Enter(action);
        // The probe transitions take 0.05 seconds each, so this leaves time for several in a row.
        Game.Run(0.4);
    }

    public void Dispose() => Player.Dispose();

    /// <summary>
    /// The type's name gives the path, as "probe/Hall" for Hall, and the context string goes
    /// unchanged into the view's attribute. The widget and the part sit in child objects, so the
    /// journal also shows when injection reaches below the view.
    /// </summary>
    private void Add<T>(string context)
    {
        _paths[typeof(T)] = "probe/" + typeof(T).Name;
        Game.Content.Templates.Add(_paths[typeof(T)], $"""
            <area>
              <ProbeView context="{context}"/>
              <TransitionsContainer><showTransition><ProbeTransitionData/></showTransition></TransitionsContainer>
              <area><ProbeWidget/></area>
              <area><ProbePart/></area>
            </area>
            """);
    }

    internal abstract class Model : IWindowViewModel
    {
        /// <summary>
        /// Set through SetCloseCallback, which has to be called before Close.
        /// </summary>
        private Action? _close;

        /// <summary>
        /// A count and not a flag, so a test can tell one disposal from two.
        /// </summary>
        public int Disposals { get; private set; }

        public void Close() => _close!();

        public void SetCloseCallback(Action callback) => _close = callback;

        public void Dispose() => Disposals++;
    }

    internal sealed class Hall : Model;

    internal sealed class Shop : Model;

    internal sealed class Map : Model;

    internal sealed class Dialog : Model;

    internal sealed class Notice : Model;

    /// <summary>
    /// DispatchProxy derives a type from this class at run time, so it can't be sealed.
    /// </summary>
    internal class CommandRecorder : DispatchProxy
    {
        public List<string> Journal { get; set; } = [];

        /// <summary>
        /// A member that returns ICommands gives a new recorder with the same journal, so calls on
        /// it are recorded too. Any other call is written as its name and first argument, as "Name
        /// 5", and so needs at least one argument.
        /// </summary>
        protected override object? Invoke(MethodInfo? method, object?[]? args)
        {
            if (method!.ReturnType != typeof(ICommands))
            {
                Journal.Add($"{method.Name} {args![0]}");
                return null;
            }

            var commands = Create<ICommands, CommandRecorder>();
            ((CommandRecorder)commands).Journal = Journal;
            return commands;
        }
    }
}

/// <summary>
/// Takes the common base model, so one view type serves all the probe windows. Injection has to
/// come before the other phases, as they write through the injected field.
/// </summary>
internal sealed class ProbeView : BaseWindow<ProbeWindows.Model>
{
    private ProbeWindows _probe = null!;

    [Inject]
    public void Init(ProbeWindows probe)
    {
        _probe = probe;
        probe.Journal.Add("inject view");
    }

    protected override void OnIniting(ProbeWindows.Model model) => _probe.Journal.Add("OnIniting");

    protected override void OnShowing(Action callback)
    {
        // Written before the base call, so that this entry precedes anything the base call sets
        // off.
        _probe.Journal.Add("OnShowing");
        base.OnShowing(callback);
    }
}

/// <summary>
/// A plain component that asks for injection, to be told apart in the journal from the widget,
/// which gets it through its base class.
/// </summary>
internal sealed class ProbePart : Component, IInjecteble
{
    [Inject]
    public void Init(ProbeWindows probe) => probe.Journal.Add("inject part");
}

internal sealed class ProbeWidget : BaseWidget
{
    [Inject]
    public void Init(ProbeWindows probe) => probe.Journal.Add("inject widget");

    /// <summary>
    /// Does nothing, so that only the injection of the widget shows in the journal.
    /// </summary>
    protected override void Init()
    {
    }
}

internal sealed class ProbeTransitionData : TransitionData
{
    public override IBaseYieldScenario CreateTransition() => new ProbeTransition();

    /// <summary>
    /// Has to name the same type that CreateTransition makes.
    /// </summary>
    public override Type GetTransitionType() => typeof(ProbeTransition);

    private sealed class ProbeTransition : BaseCallbackScenario
    {
        private ProbeWindows _probe = null!;

        [Inject]
        public void Init(ProbeWindows probe) => _probe = probe;

        protected override void Run(Action done)
        {
            _probe.Journal.Add("transition");
            // Ends the transition after a short wait on the game's loop and not at once, so the
            // phases around it are really separated by frames.
            _probe.Game.Services.Resolve<ICoroutineProvider>().WaitForSeconds(0.05f, done);
        }
    }
}
