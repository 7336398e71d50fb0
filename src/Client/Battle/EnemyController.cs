/*
 * Builds the enemy side of the battlefield: the formation, a figure for each mob and the marker
 * that offers the whole wave as one target. Initialize with the mobs has to run before Add or
 * Prepare, because it sets the Container and the places both rely on. Prepare fills a store of
 * inactive figures in idle time, and Add takes a matching figure from it before it loads a new
 * one. RemoveAll ends this cycle by destroying the mobs, the store and the formation.
 */
using System.Numerics;
using Client.Battle;
using Client.Explorer;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Hud;
using Client.Personages;
using Client.Scenes;
using Client.Story;
using Engine.Graphics;
using Engine.Objects;
using Engine.Templates;
using RiziVuder.Logic.Static;

namespace CoreGameplay;

/// <summary>Places the mobs in their formation. As a tutorial control it stands for all of them together.</summary>
public sealed class EnemyController : IEnemyControl, IControlId
{
    private readonly List<AbstractMob> _mobs = [];
    /// <summary>
    /// Figures without a parent, waiting for their wave. A template occurs once for each figure
    /// made from it, so it may be listed more than once.
    /// </summary>
    private readonly List<(string Template, SceneObject Figure)> _prepared = [];
    /// <summary>
    /// Position 1 of a mob is index 0 here.
    /// </summary>
    private List<SceneObject> _places = [];
    private SceneObject? _selectionMarker;
    private TappedObject? _selectionTap;
    private IDisposable? _preparation;

    public IReadOnlyList<AbstractMob> CurrentTeam => _mobs;

    public Transform? Container { get; private set; }

    public Vector3 Center => _selectionMarker?.Transform.Position ?? Vector3.Zero;

    Vector2 IControlId.Size => new(550, 300);

    Vector3 IControlId.Position => Center;

    string IControlId.Id => "tutor_spec_attack";

    int IControlId.ArrowPositionIndex => 0;

    public void Initialize() => IIC.Get<IExplorerCommands>().SetTutorialControls([this]);

    public void Initialize(IEnumerable<IMobBattleData> mobs, string? aiFormationId)
    {
        if (string.IsNullOrEmpty(aiFormationId))
        {
            throw new ClientException("[Enemy Controller]: no mob formation identifier specified in the attack impact");
        }

        var formation = IIC.Get<IRuntimeDataStorage>().Get<CommonSceneData>().Formations[aiFormationId].Create();
        Container = formation.Transform;
        // The formation template must keep this order: first the marker, then the places by
        // position.
        _selectionMarker = formation.Children[0];
        _places = [.. formation.Children.Skip(1)];
        foreach (var mob in mobs)
        {
            Add(mob, setBattleMode: false);
        }
    }

    public void Prepare(IReadOnlyList<IMob> nextWave)
    {
        // Ends the previous run, so that only one wave is being prepared. Figures it has already
        // made stay in the store and count for the new wave.
        _preparation?.Dispose();
        _preparation = Container!.Object.Loop.Idle.Add(() => PrepareMissing(nextWave));
    }

    public AbstractMob Add(IMobBattleData mobMetaData, bool setBattleMode)
    {
        var design = mobMetaData.StaticData;
        var position = mobMetaData.Position;
        var templateName = TemplateOf(design);
        var instance = TakePrepared(templateName) ?? IIC.Get<IResourceService>().GetSync<SceneObject>(templateName);
        // A template that fails to load and a figure without an AbstractMob end in the same
        // exception.
        if (instance?.Get<AbstractMob>() is not { } mob)
        {
            throw new ClientException($"[Enemy Controller]: failed to create mob [{design.OrvanId} / {templateName}], no prefab found in client data");
        }

        instance.Name = $"{instance.Name}_{position}";
        instance.SetParent(Container!.Object);
        // Only reports the bad position; Place then puts the mob on the nearest valid place.
        if (position > _places.Count)
        {
            ErrorUtility.SendError(new ClientException(
                $"[Enemy Controller]: the mob slot {position} is out of the number of slots in the formation [{Container.Object.Name} / {_places.Count}]"));
        }

        LogUtility.Trace($"add mob [{mobMetaData.Id}, {design.Id}, {design.OrvanId}]", LogSystemType.EnemyController);
        mob.Initialize(mobMetaData);
        Place(mob, position);
        _mobs.Add(mob);
        if (setBattleMode)
        {
            mob.ChangeState(PersonageState.Battle, mobMetaData);
        }

        return mob;
    }

    public void Remove(int id)
    {
        if (_mobs.Find(mob => mob.GetId() == id) is not { } removed)
        {
            ErrorUtility.Error($"[Enemy Controller]: an attempt to delete a non-existent mob [{id}]", LogSystemType.Default);
            return;
        }

        // Leaves the list before the UI is told, so that an update reading CurrentTeam no longer
        // finds the mob. RemoveAll will not dispose it after this.
        _mobs.Remove(removed);
        IIC.Get<IUIController>().UpdateForMobRemove();
    }

    public void RemoveAll()
    {
        // Has to come first: once the marker is null this call returns early and would leave its
        // tap registered.
        AOESelection(false);
        foreach (var mob in _mobs)
        {
            if (mob.IsDestroyed)
            {
                ErrorUtility.Error($"[Enemy Controller]: attempting to delete a mob [{mob.GetId()}] that was previously deleted", LogSystemType.Default);
            }

            mob.Dispose();
        }

        _mobs.Clear();
        // Stopped before the store is emptied, so that no idle step adds a figure afterwards.
        // Stored figures have no parent, so destroying the Container would not reach them.
        _preparation?.Dispose();
        _prepared.ForEach(one => one.Figure.Destroy());
        _prepared.Clear();
        Container?.Object.Destroy();
        Container = null;
        _selectionMarker = null;
    }

    public void Hide(bool value) => _mobs.ForEach(mob => mob.Object.SetActive(!value));

    public void AOESelection(bool state, Action? tapCallback = null)
    {
        LogUtility.Trace($"<AOESselection> [{state}]", LogSystemType.EnemyController);
        // A call that changes nothing is ignored, so a second call with true keeps the callback of
        // the first.
        if (_selectionMarker == null || _selectionMarker.IsActive == state)
        {
            return;
        }

        _selectionMarker.SetActive(state);
        ForgetTap();
        if (!state)
        {
            return;
        }

        // Works once. The tap is forgotten before the callback runs, so a selection that the
        // callback opens keeps its own new tap. The marker stays active until someone hides it.
        _selectionTap = new TappedObject(_selectionMarker, () =>
        {
            ForgetTap();
            tapCallback?.Invoke();
        });
        IIC.Get<IInputController>().RegisterITap(_selectionTap);
    }

    /// <summary>
    /// Performs the pending tap, if there is one, then hides the marker, which the tap handler
    /// itself leaves active.
    /// </summary>
    Action IControlId.GetAction() => () =>
    {
        _selectionTap?.Tap();
        _selectionMarker?.SetActive(false);
    };

    bool IControlId.GetEnabled(int currentContextId) => true;

    private static string TemplateOf(IMob design) => ResourceUtility.BuildId(design.OrvanId!, ResourceType.Sprite);

    /// <summary>Continues after an interruption, in which a summon may have taken any of the figures.</summary>
    private IEnumerable<Action> PrepareMissing(IReadOnlyList<IMob> nextWave)
    {
        // A working copy in which each stored figure covers one mob. If the wave is A, A, B and
        // one A is stored, the first A uses it up, and steps follow for the second A and for B.
        var ready = _prepared.ConvertAll(one => one.Template);
        foreach (var template in nextWave.Select(TemplateOf).Where(template => !ready.Remove(template)))
        {
            yield return () => PrepareFigure(template);
        }
    }

    // Inactive from the start, so that nothing of it is seen or heard.
    private void PrepareFigure(string template)
    {
        var wings = new SceneObject("wings");
        wings.SetActive(false);
        // A missing template is passed over here; Add throws if it still cannot be loaded when the
        // mob arrives.
        if (IIC.Get<IResourceService>().GetSync<Template>(template)?.Create(wings) is { } figure)
        {
            // Switched off in its own right before it leaves the inactive parent, or detaching
            // would make it active.
            figure.SetActive(false);
            figure.SetParent(null);
            _prepared.Add((template, figure));
        }

        wings.Destroy();
    }

    /// <summary>
    /// Hands out the first match and drops it from the store, so that no figure serves two mobs and
    /// RemoveAll does not destroy it as a stored one.
    /// </summary>
    private SceneObject? TakePrepared(string template)
    {
        var index = _prepared.FindIndex(one => one.Template == template);
        if (index < 0)
        {
            return null;
        }

        var figure = _prepared[index].Figure;
        _prepared.RemoveAt(index);
        figure.SetActive(true);
        return figure;
    }

    private void Place(AbstractMob mob, int position)
    {
        // With 5 places, position 2 gives index 1 and position 7 gives index 4, shared with the
        // mob at position 5. The formation needs at least one place.
        var place = _places[Math.Clamp(position - 1, 0, _places.Count - 1)];
        var sorting = place.Get<SortingGroup>()!;
        var view = mob.RequireModule<IViewModule>();
        view.ContainerPosition = place.Transform.LocalPosition;
        view.SortingLayer = sorting.SortingLayer;
        view.SortingOrder = sorting.SortingOrder;
        // Keeps the position as given, even where the place was clamped.
        mob.RequireModule<IParametersModule>().FormationIndex = position;

        var selection = mob.RequireModule<ISelectionModule>();
        selection.SetTutorialData(position);
        if (selection is IControlId control)
        {
            // Registers the figure twice: under its own id and under one made from its art id,
            // which mobs with the same art share.
            IIC.Get<IExplorerCommands>().SetTutorialControls([control, new KindControl(control, mob.RequireModule<IParametersModule>().OrvanId)]);
        }
    }

    /// <summary>
    /// Does nothing without a registered tap, so it can run on every change of the marker.
    /// </summary>
    private void ForgetTap()
    {
        if (_selectionTap != null)
        {
            IIC.Get<IInputController>().UnregisterITap(_selectionTap);
            _selectionTap = null;
        }
    }

    /// <summary>Lets a lesson point at a kind of foe, wherever it stands.</summary>
    private sealed class KindControl(IControlId figure, string artId) : IControlId
    {
        /// <summary>
        /// The id alone differs; the rest is read from the figure at each call and so follows it.
        /// </summary>
        public string Id => "tutor_foe_" + artId;

        public Vector2 Size => figure.Size;

        public Vector3 Position => figure.Position;

        public int ArrowPositionIndex => figure.ArrowPositionIndex;

        public Action? GetAction() => figure.GetAction();

        public Action? GetHoldAction() => figure.GetHoldAction();

        public bool GetEnabled(int currentContextId) => figure.GetEnabled(currentContextId);
    }
}
