/*
 * Forwards a unit's requests to the view, motion and ability modules of its child familiar, and
 * does nothing when no active familiar is found. The public constructors initialize the familiar
 * through the private one, then follow an observable unlock flag or apply a fixed one. For an
 * attack, PrepareForUseAbility must hand over the run-in before UseAbility starts the animation,
 * which also schedules the return to the small form.
 */
using Base;
using Client.Explorer;
using Client.Scenes;
using Engine.Loop;

namespace Client.Personages;

/// <summary>Connects a unit with the modules of its familiar, and shrinks the familiar a while after its attack.</summary>
public class FamiliarModule : IFamiliarModule, IDisposable
{
    protected readonly ModuleContainer modules;

    private readonly AbstractFamiliar? _familiar;
    private readonly IDisposable? _hasFamiliarSubscriber;
    /// <summary>
    /// Not null only while a return to the small form is pending, so it doubles as the flag that
    /// prevents a second timer.
    /// </summary>
    private CoroutineTaskManager.ITask? _waitHideFamiliarTask;

    /// <summary>On a stage, where the familiar may be unlocked at any time.</summary>
    public FamiliarModule(IObservableValue<bool> hasFamiliar, ModuleContainer modules)
        : this(modules, UnitModuleConfiguration.Gameplay) => _hasFamiliarSubscriber = hasFamiliar.Subscribe(Enable);

    /// <summary>
    /// The state is applied last because entering battle registers the ability module in the
    /// container that initialization has filled.
    /// </summary>
    public FamiliarModule(IObservableValue<bool> hasFamiliar, ModuleContainer modules, PersonageState defaultState)
        : this(hasFamiliar, modules) => ChangeState(defaultState);

    /// <summary>On the pier.</summary>
    public FamiliarModule(bool familiarUnlock, ModuleContainer modules)
        : this(modules, UnitModuleConfiguration.Transport) => Enable(familiarUnlock);

    private FamiliarModule(ModuleContainer modules, UnitModuleConfiguration configuration)
    {
        this.modules = modules;
        var unitView = modules.Require<IViewModule>();
        // The unit itself may be hidden, with its room or while it returns from the reserve.
        _familiar = unitView.Instance.GetAllInChildren<AbstractFamiliar>(includeInactive: true).Find(familiar => familiar.Object.IsActive);
        // Registers the view module that Enable needs, so it has to run before the public
        // constructors apply or subscribe the unlock flag.
        _familiar?.Initialize(unitView.GetViewTransform()!, (int)configuration);
    }

    public bool IsActive => View?.IsActive ?? false;

    public bool IsEnabled => View?.IsEnabled ?? false;

    public bool IsChibi => View?.IsChibi ?? false;

    /// <summary>
    /// On the pier the familiar registers no motion module, hence the null-conditional calls.
    /// </summary>
    protected IFamiliarMotionModule? FamiliarMotion => _familiar?.GetModule<IFamiliarMotionModule>();

    private IFamiliarViewModule? View => _familiar?.GetModule<IFamiliarViewModule>();

    public void Show(bool state)
    {
        if (state)
        {
            View?.ShowFamiliar();
            // Drops an older timer, which would otherwise shrink the familiar soon after it has
            // grown.
            WaitHideFamiliar(false);
        }
        else
        {
            View?.ShowChibi();
        }
    }

    public void Enable(bool state) => View?.Enable(state);

    public void Outline(bool state) => View?.Outline(state);

    public void Motion(bool state) => FamiliarMotion?.Motion(state);

    public void PrepareBeforeUnitUseAbility() => WaitHideFamiliar(false);

    /// <summary>
    /// A null for a ranged ability matters too: it replaces the last run-in, so that the familiar
    /// attacks from its place.
    /// </summary>
    public virtual void PrepareForUseAbility(int mainTarget, string id, MeleeParameters? meleeParameters) =>
        FamiliarMotion?.SetMotionMeeleParameters(meleeParameters);

    public void UseAbility(string id)
    {
        // An unknown ability, or a unit without an ability module, counts as one without a
        // familiar, and then no return is scheduled either.
        if (_familiar != null && UsesFamiliar(id))
        {
            _familiar.GetModule<IFamiliarAbilityModule>()?.UseAbility(id);
            WaitHideFamiliar(true);
        }
    }

    public void ChangeState(PersonageState state) => _familiar?.ChangeState(state, null);

    public void UpdateSortingOrder(int value) => View?.SortingOrder = value;

    public void UpdateSortingLayer(int value) => View?.SortingLayer = value;

    /// <summary>Schedules or cancels the return to the small form. A return that is already pending keeps its time.</summary>
    public void WaitHideFamiliar(bool state)
    {
        if (!state)
        {
            _waitHideFamiliarTask?.Stop();
            _waitHideFamiliarTask = null;
            return;
        }

        var seconds = IIC.Get<IExplorerData>().Game.WaitHideFamiliar;
        _waitHideFamiliarTask ??= CoroutineTaskManager.Task.Create(Wait.Seconds(seconds)).Subscribe(() =>
        {
            // Must be cleared here, or the ??= above would keep the finished task and the familiar
            // would not shrink after later attacks.
            _waitHideFamiliarTask = null;
            Show(false);
        }).Start();
    }

    public void Dispose()
    {
        // Besides hiding the outline, this drops one that the view has deferred, so that a
        // cross-fade still running doesn't bring it back.
        Outline(false);
        WaitHideFamiliar(false);
        _hasFamiliarSubscriber?.Dispose();
    }

    private bool UsesFamiliar(string id) => modules.Get<IAbilityModule>()?.GetAbility(id)?.Ability is { HasFamiliar: true };
}
