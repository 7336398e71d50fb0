/*
 * Turns animation event strings and direct calls into particle effects, frame sequences and sounds
 * on a character's figure. Effects come from two places: those loaded by name are created, placed
 * on the view and destroyed again, while those inside the character's template are found by id and
 * only shown and hidden. Loops loaded by name are shared and counted, so starts and stops must be
 * paired. Timed endings go through the task manager and may run after the figure is destroyed. The
 * derived classes choose the death effect and add to the names that may be loaded.
 */
using System.Numerics;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Scenes;
using Engine.Animation;
using Engine.Assets;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;
using static Client.Scenes.CoroutineTaskManager;

namespace Client.Personages;

/// <summary>Plays effects loaded by name, the effects inside a character's template, and the character's sounds.</summary>
public abstract class EffectModule(CoroutineTaskManager taskManager, ModuleContainer container) : IEffectModule
{
    public const string FX_HEAL_ID = "fx_Heal";
    public const string FX_DODGE_ID = "fx_Dodge";
    public const string SEQUENCE_STR = "Sequence";

    protected readonly ModuleContainer modules = container;

    /// <summary>
    /// One running instance per effect id, with the number of starts that have not been stopped
    /// yet; an entry is dropped when its count would reach zero.
    /// </summary>
    private readonly Dictionary<string, (SceneObject Instance, int Starts)> _currentLoopEffect = [];
    private List<Picture>? _pictures;

    /// <summary>
    /// Set by the two auto-play events according to whether their object was found, and cleared by
    /// the timed ending or by ResetActive. Effects loaded by name do not touch it.
    /// </summary>
    public bool Active { get; private set; }

    /// <summary>Templates that it may load by name in a battle.</summary>
    protected virtual IReadOnlyList<string> EffectIds => [FX_HEAL_ID, FX_DODGE_ID];

    /// <summary>The object under which the sounds are registered.</summary>
    protected virtual SceneObject Root => View.Instance;

    protected virtual string LogPrefix => "[Personage/EffectModule]";

    // Cached: timers and late clip events may outlive the container's modules.
    private IViewModule View => field ??= modules.Require<IViewModule>();

    public void Play(string data)
    {
        var (index, param) = AbstractPersonage.GetEventData(data);
        // Events without a case here, such as StartMove and StopMove, pass through with no effect.
        switch ((AnimationEventType)index)
        {
            case AnimationEventType.AutoPlayPS:
                AutoPlayPS(param);
                break;
            case AnimationEventType.PlayPS:
                PlayPS(param);
                break;
            case AnimationEventType.StopPS:
                StopPS(param);
                break;
            case AnimationEventType.AutoPlaySequence:
                AutoPlaySequence(param);
                break;
            case AnimationEventType.PlaySequence or AnimationEventType.StopSequence:
                PlaySequence(param, index == (int)AnimationEventType.PlaySequence);
                break;
            case AnimationEventType.PlayAudio:
                PlayAudio(param);
                break;
            case AnimationEventType.StopAudio:
                StopAudio(param);
                break;
            case AnimationEventType.Death:
                PlayDeath();
                break;
        }
    }

    public void Play(string orvanId, bool state, bool loop)
    {
        if (!state)
        {
            StopLoop(orvanId);
            return;
        }

        // Two starts of one loop share a single instance with Starts at 2. The first stop lowers
        // it to 1 and the second destroys the instance.
        if (loop && _currentLoopEffect.TryGetValue(orvanId, out var running))
        {
            _currentLoopEffect[orvanId] = running with { Starts = running.Starts + 1 };
            return;
        }

        if (Load(orvanId) is not { } effect)
        {
            return;
        }

        Place(orvanId, effect.Object);
        if (loop)
        {
            _currentLoopEffect[orvanId] = (effect.Object, 1);
        }
        else
        {
            // Nothing keeps a reference to a one-shot effect, so its removal is scheduled as soon
            // as it is placed.
            effect.Object.Destroy(LifetimeOf(effect));
        }
    }

    public void Play(string orvanId, SceneObject fx, bool state)
    {
        // Only the root object is searched, so a particle system on a child does not count.
        var effect = fx.Get<ParticleSystem>() ?? throw new ArgumentException($"The effect '{orvanId}' has no particle system at its root", nameof(fx));
        if (state)
        {
            // One above the figure's own order, so that the effect is drawn in front of it.
            effect.SortingOrder = View.SortingOrder + 1;
            Place(orvanId, fx);
            fx.SetActive(true);
        }
        else
        {
            effect.Stop(clear: true);
        }

        // Applies to both states, so the caller gives up the object with this call, even when it
        // only asks for the effect to stop.
        fx.Destroy(LifetimeOf(effect));
    }

    /// <summary>
    /// The pictures are searched for once; later calls prepare the same list again without creating
    /// more copies.
    /// </summary>
    public void Prepare() => (_pictures ??= FindPictures()).ForEach(picture => picture.Prepare());

    public void PlayHeal() => Play(FX_HEAL_ID, state: true, loop: false);

    public void PlayDodge() => Play(FX_DODGE_ID, state: true, loop: false);

    public void StopLoopEffect()
    {
        // Ignores the start counts: a loop started three times ends here at once, and stops that
        // come later find no entry and do nothing.
        foreach (var (instance, _) in _currentLoopEffect.Values)
        {
            instance.Destroy();
        }

        _currentLoopEffect.Clear();
    }

    /// <summary>
    /// Clears the flag at once, without cancelling a timed ending that is still queued.
    /// </summary>
    public void ResetActive() => Active = false;

    /// <summary>Twice the main duration, so that the last particles can fade.</summary>
    protected static float LifetimeOf(ParticleSystem effect) => 2 * effect.MainDuration;

    protected abstract void PlayDeath();

    protected virtual object? GetObjectById(string id) => View.GetObjectById(id);

    /// <summary>Creates an effect from its template; logs an error and returns null when there is none.</summary>
    protected ParticleSystem? Load(string orvanId)
    {
        var instance = IIC.Get<IResourceService>().GetSync<SceneObject>(ResourceUtility.BuildId(orvanId, ResourceType.Default));
        if (instance?.Get<ParticleSystem>() is { } effect)
        {
            return effect;
        }

        // The object has already been created even though it lacks a particle system, so it would
        // stay behind if it were not destroyed.
        instance?.Destroy();
        LogError($"no fx found in client for id [{orvanId}]");
        return null;
    }

    /// <summary>Finds the pictures of the character and of everything that it may copy or load.</summary>
    private List<Picture> FindPictures()
    {
        // Inactive, so that no copy is heard.
        var copies = new SceneObject("copies", Root);
        copies.SetActive(false);
        var loaded = EffectIds.Select(id => IIC.Get<IResourceService>().GetSync<Template>(id));
        // Templates inside the character's data are joined with those loaded by name; OfType drops
        // entries of other kinds and names that gave nothing.
        foreach (var template in ((PersonageData)modules.Require<Data>()).ObjectById.Values.OfType<Template>().Concat(loaded.OfType<Template>()))
        {
            template.Create(copies);
        }

        // Inactive objects must be included, because the copies sit under an inactive parent and
        // would otherwise be passed over.
        var pictures = Root.GetAllInChildren<Drawable>(includeInactive: true).SelectMany(drawable => drawable switch
        {
            ParticleSystem { Effect: { } effect } => effect.Pictures,
            PuppetRenderer { Puppet: { } puppet } => puppet.Pictures,
            SpriteRenderer { Picture: { } picture } => [picture],
            _ => [],
        }).Distinct().ToList();
        // Must follow ToList above: the query is lazy, and reading it after this point would
        // search a figure whose copies are gone.
        copies.Destroy();
        return pictures;
    }

    private static void Start(ParticleSystem effect)
    {
        effect.Object.SetActive(true);
        effect.Play();
    }

    private static void Hide(ParticleSystem effect)
    {
        // Clearing removes the particles still in flight, so that the next start does not begin
        // with old ones.
        effect.Stop(clear: true);
        effect.Object.SetActive(false);
    }

    private void StopLoop(string orvanId)
    {
        // Takes the entry out and puts it back only if other starts remain. A stop for a loop that
        // is not running is ignored.
        if (!_currentLoopEffect.Remove(orvanId, out var running))
        {
            return;
        }

        if (running.Starts > 1)
        {
            _currentLoopEffect[orvanId] = running with { Starts = running.Starts - 1 };
        }
        else
        {
            running.Instance.Destroy();
        }
    }

    private void Place(string orvanId, SceneObject fx)
    {
        // An object in the template whose id equals the effect's own id overrides the position.
        // Having none is normal, hence no validation, and the effect's FXPositionData then
        // decides, or the centre if it has none.
        var anchor = View.GetObjectById(orvanId, validate: false) as SceneObject;
        // Parented before the position is set, because the local position is relative to the view.
        View.SetChildToView(fx.Transform);
        fx.SetAsLastSibling();
        fx.Transform.LocalPosition = anchor?.Transform.LocalPosition ?? GetFXPosition(fx.Get<FXPositionData>()?.Position ?? FXPositionType.Center);
    }

    private Vector3 GetFXPosition(FXPositionType position)
    {
        var bounds = View.Bounds;
        // For bounds from 0 to 4 in height, Upper gives 4, Center 2 and Bottom 0, each at the
        // horizontal centre. The point is then converted into the view's own space. A value
        // outside the enum falls back to the view's position.
        float? y = position switch
        {
            FXPositionType.Upper => bounds.Max.Y,
            FXPositionType.Center => bounds.Center.Y,
            FXPositionType.Bottom => bounds.Min.Y,
            _ => null,
        };
        return y == null ? View.ViewPosition : View.InverseViewTransformPoint(new Vector3(bounds.Center.X, y.Value, 0));
    }

    private void AutoPlayPS(string param)
    {
        var effect = FindParticles(param, AnimationEventType.AutoPlayPS);
        Active = effect != null;
        // An effect that is already playing is not restarted and gets no second ending. Otherwise,
        // with a main duration of 1.5 seconds, it is hidden after 3.
        if (effect is { IsPlaying: false })
        {
            Start(effect);
            EndAutoPlay(LifetimeOf(effect), () => Hide(effect));
        }
    }

    private void PlayPS(string param)
    {
        if (FindParticles(param, AnimationEventType.PlayPS) is { IsPlaying: false } effect)
        {
            Start(effect);
        }
    }

    private void StopPS(string param)
    {
        // A stop event may arrive after the figure is destroyed, when there is nothing left to
        // look up or hide.
        if (!Root.IsDestroyed && FindParticles(param, AnimationEventType.StopPS) is { } effect)
        {
            Hide(effect);
        }
    }

    private void AutoPlaySequence(string param)
    {
        var sequence = FindSequence(param, AnimationEventType.AutoPlaySequence);
        Active = sequence != null;
        if (sequence != null)
        {
            sequence.Object.SetActive(true);
            // The first clip sets how long the object stays visible; with no clips the wait is
            // zero seconds.
            EndAutoPlay(sequence.Clips is [var clip, ..] ? clip.Seconds : 0, () => sequence.Object.SetActive(false));
        }
    }

    private void PlaySequence(string param, bool state)
    {
        if (FindSequence(param, AnimationEventType.PlaySequence) is { } sequence)
        {
            sequence.Object.SetActive(state);
            sequence.SetBool(SEQUENCE_STR, state);
        }
    }

    private void PlayAudio(string param) => IIC.Get<IAudioEngine>().Play(param, Root);

    private void StopAudio(string param) => IIC.Get<IAudioEngine>().Stop(param, Root);

    /// <summary>
    /// Clears Active even when the figure is gone, so that code waiting for the flag is not held
    /// up, but touches the object only while the figure still exists.
    /// </summary>
    private void EndAutoPlay(float afterSeconds, Action hide) => taskManager.AddTask(
        Wait.Seconds(afterSeconds),
        () =>
        {
            Active = false;
            if (!Root.IsDestroyed)
            {
                hide();
            }
        },
        Priority.RunOutQueue);

    private ParticleSystem? FindParticles(string id, AnimationEventType eventType) => Find<ParticleSystem>(id, eventType, "a ParticleSystem");

    private Animator? FindSequence(string id, AnimationEventType eventType) => Find<Animator>(id, eventType, "a frame sequence animation (Animator)");

    // A template's "#id" names an object, so its components count too.
    private T? Find<T>(string id, AnimationEventType eventType, string kind)
        where T : Component
    {
        // The entry may be the component itself or a scene object that carries it; both are
        // accepted. Null is returned after logging, so callers must check the result.
        var entry = GetObjectById(id);
        var found = entry as T ?? (entry as SceneObject)?.Get<T>();
        if (found == null)
        {
            // The enum value indexes the name table, so the two must keep the same order, and
            // Unknown, being -1, must not be passed.
            LogError($"in the data [{Root.Name}] the object with the identifier [{PersonageData.EventTypes[(int)eventType]}] is not {kind}");
        }

        return found;
    }

    private void LogError(string message) => ErrorUtility.Error($"{LogPrefix}: {message}", LogSystemType.Default);
}

/// <summary>
/// Adds the unit's death effect and the two familiar transformation effects to the loadable names,
/// so that Prepare covers their pictures as well.
/// </summary>
public class UnitEffectModule(CoroutineTaskManager taskManager, ModuleContainer container) : EffectModule(taskManager, container)
{
    public const string FX_DEATH_UNIT_ID = "fx_Death_Unit";

    protected override IReadOnlyList<string> EffectIds => [.. base.EffectIds, FX_DEATH_UNIT_ID, FamiliarEffectModule.FX_TO_MINI, FamiliarEffectModule.FX_FROM_MINI];

    protected override void PlayDeath() => Play(FX_DEATH_UNIT_ID, state: true, loop: false);
}

/// <summary>
/// Loads only the death effect that fits this mob, for a boss or an ordinary one, so Prepare skips
/// the other.
/// </summary>
public class MobEffectModule(CoroutineTaskManager taskManager, ModuleContainer container) : EffectModule(taskManager, container)
{
    public const string FX_DEATH_MOB_ID = "fx_Death_Mob";
    public const string FX_DEATH_BOSS_ID = "fx_Death_Boss";

    protected override IReadOnlyList<string> EffectIds => [.. base.EffectIds, DeathId];

    /// <summary>
    /// Read from the parameters module on each use, so that module must still be registered when
    /// the death event plays.
    /// </summary>
    private string DeathId => modules.Require<IParametersModule>().IsBoss ? FX_DEATH_BOSS_ID : FX_DEATH_MOB_ID;

    protected override void PlayDeath() => Play(DeathId, state: true, loop: false);
}
