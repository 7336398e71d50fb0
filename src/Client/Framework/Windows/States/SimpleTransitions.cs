/*
 * Carries out the single steps of a view's state change: playing clips and sounds, setting
 * objects, labels and rectangles, and switching states in other containers. Each step pairs a data
 * class, which holds the settings, with a transition that reads them through Data. A directed
 * transition takes its direction and force from SetActive, which must come before Execute. Most
 * steps finish within Execute, but an unforced clip invokes the callback after it has stopped, and
 * the state switches hand the callback to the container.
 */
using System.Numerics;
using Client.Framework.App;
using Engine.Animation;
using Engine.Assets;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;
using SkiaSharp;
using Systems.Contracts;
using Systems.ViewElements;

namespace Client.Framework.Windows.States;

/// <summary>A basic transition that knows whether its state is entered or left.</summary>
public abstract class DirectedTransition<TData> : BasicTransition<TData>, IStateTransitionItem
{
    /// <summary>
    /// Without a SetActive call, a transition acts as if its state were entered, and without force.
    /// </summary>
    private protected bool _isActive = true;
    private protected bool _force;

    public virtual void SetActive(bool isActive, bool force) => (_isActive, _force) = (isActive, force);
}

/// <summary>Plays a clip forwards when its state is entered, and backwards when it is left.</summary>
public sealed class AnimatedTransitionData : BasicTransitionData<AnimatedTransition, AnimatedTransitionData>
{
    public ClipPlayer? Animation { get; set; }

    /// <summary>The name of a clip that the player has, or gets from <see cref="Clips"/>.</summary>
    public string AnimationClip { get; set; } = "";

    public ClipBook? Clips { get; set; }

    public bool IsAnimationClipReversed { get; set; }
}

public sealed class AnimatedTransition : DirectedTransition<AnimatedTransitionData>
{
    public override void Execute(Action? callback)
    {
        // The executor's Run extension catches this, logs it and counts the transition as
        // finished, so a group that holds it can still end.
        var player = Data.Animation ?? throw new InvalidOperationException($"A transition of '{Data.Object}' has nothing to play on");
        player.Object.SetActive(true);
        // The clip book is consulted only if the player lacks the clip. Once added, the clip is
        // found on the player itself in later runs.
        if (!player.Clips.ContainsKey(Data.AnimationClip) && Data.Clips?.Clips.GetValueOrDefault(Data.AnimationClip) is { } missing)
        {
            player.Add(missing);
        }

        if (!player.Clips.TryGetValue(Data.AnimationClip, out var clip))
        {
            EngineLog.Error($"'{player.Object}' has no clip '{Data.AnimationClip}'");
            // The callback still has to come, or whoever waits for this transition would never go
            // on.
            callback?.Invoke();
            return;
        }

        // Direction and reversal can cancel out. Entering without the flag gives true != false, so
        // 1; entering with it gives true != true, so -1; leaving with it gives 1 again.
        player.Speed = _isActive != Data.IsAnimationClipReversed ? 1 : -1;
        player.Play(clip);
        if (!_force)
        {
            // Execute returns while the clip is still playing; the coroutine invokes the callback
            // later.
            player.Object.Loop.Start(WaitForEnd(player, callback));
            return;
        }

        // Force skips to the final pose: the clip's end when playing forwards, its start when
        // playing backwards. Sample applies that pose before Stop, and the callback comes within
        // this call.
        player.Time = player.Speed > 0 ? clip.Seconds : 0;
        player.Sample();
        player.Stop();
        callback?.Invoke();
    }

    // A view that is closed meanwhile would never come to the end.
    private static IEnumerator<Wait?> WaitForEnd(ClipPlayer player, Action? callback)
    {
        while (player is { IsPlaying: true, IsLive: true })
        {
            yield return Wait.NextFrame;
        }

        // Reached both when the clip has stopped and when the player is no longer live.
        callback?.Invoke();
    }
}

/// <summary>Where the sounds of transitions come from.</summary>
public interface ITransitionSounds
{
    /// <summary>False, and silence, when there is no such sound.</summary>
    bool Play(string id);
}

public sealed class AudioTransitionData : BasicTransitionData<AudioTransition, AudioTransitionData>, IInjecteble
{
    /// <summary>Set, the transition stays silent.</summary>
    public bool IsRandomSet { get; set; }

    public string Id { get; set; } = "";

    /// <summary>
    /// Null until Init has run, and afterwards too if no sound service is given.
    /// </summary>
    internal ITransitionSounds? Sounds { get; private set; }

    [Inject]
    public void Init(ITransitionSounds? sounds = null) => Sounds = sounds;
}

public sealed class AudioTransition : DirectedTransition<AudioTransitionData>
{
    public override void Execute(Action? callback)
    {
        // The step does not wait for the sound to end. Without a sound service, or with an unknown
        // id, it is silent and still completes.
        if (!Data.IsRandomSet)
        {
            Data.Sounds?.Play(Data.Id);
        }

        callback?.Invoke();
    }
}

/// <summary>Shows and hides, switches and colours. Colours and pictures stay when the state is left.</summary>
public sealed class SetItemStateTransitionData : BasicTransitionData<SetItemStateTransition, SetItemStateTransitionData>
{
    public List<SceneObject> EnableObjects { get; } = [];

    public List<SceneObject> DisableObjects { get; } = [];

    public List<ColorItem> Color { get; } = [];

    public List<ColorText> Text { get; } = [];

    public List<SpriteItem> Sprites { get; } = [];

    public List<MaterialItem> Materials { get; } = [];

    public List<Component> Behaviours { get; } = [];

    public List<InteractiveItem> Selectable { get; } = [];

    public sealed class ColorItem
    {
        public Graphic? Image { get; set; }

        public SKColor Color { get; set; }
    }

    public sealed class ColorText
    {
        public TextLabel? Text { get; set; }

        public SKColor Color { get; set; }
    }

    public sealed class SpriteItem
    {
        public Image? Image { get; set; }

        public Picture? Color { get; set; }
    }

    public sealed class MaterialItem
    {
        public Image? Image { get; set; }

        public Shade Material { get; set; }
    }

    public sealed class InteractiveItem
    {
        public Selectable? Object { get; set; }

        public bool Value { get; set; }
    }
}

public sealed class SetItemStateTransition : DirectedTransition<SetItemStateTransitionData>
{
    public override void Execute(Action? callback)
    {
        Data.EnableObjects.ForEach(one => one.SetActive(_isActive));
        Data.Behaviours.ForEach(one => one.IsEnabled = _isActive);
        // On entry the result equals Value, on leaving its opposite: Value true gives true, then
        // false.
        Data.Selectable.ForEach(item => item.Object!.Interactable = item.Value == _isActive);
        // An object that is also in EnableObjects takes its final visibility from this line,
        // because it runs later.
        Data.DisableObjects.ForEach(one => one.SetActive(!_isActive));
        // Leaving writes none of these, so a colour changes back only when another state sets it.
        if (_isActive)
        {
            Data.Color.ForEach(item => item.Image!.Color = item.Color);
            Data.Text.ForEach(item => item.Text!.Color = item.Color);
            Data.Sprites.ForEach(item => item.Image!.Picture = item.Color);
            Data.Materials.ForEach(item => item.Image!.Shade = item.Material);
        }

        callback?.Invoke();
    }
}

public sealed class SetLocaleTransitionData : BasicTransitionData<SetLocaleTransition, SetLocaleTransitionData>
{
    public List<Item> Items { get; } = [];

    public sealed class Item
    {
        public BaseLocaleElement? Element { get; set; }

        public string Key { get; set; } = "";
    }
}

public sealed class SetLocaleTransition : DirectedTransition<SetLocaleTransitionData>
{
    public override void Execute(Action? callback)
    {
        if (_isActive)
        {
            Data.Items.ForEach(item => item.Element!.SetLabel(item.Key));
        }

        callback?.Invoke();
    }
}

/// <summary>Gives rectangles another place, and back the one that they had at the first run.</summary>
public sealed class SetRectTransformTransitionData : BasicTransitionData<SetRectTransformTransition, SetRectTransformTransitionData>
{
    public List<RectData> Rects { get; } = [];

    public sealed class RectData
    {
        /// <summary>
        /// Set by the first Apply. It lives in the data, not in the transition, so the saved place
        /// outlasts a single run.
        /// </summary>
        private bool _isSaved;

        public RectTransform? Transform { get; set; }

        public Vector2 SizeDelta { get; set; }

        public Vector2 Position { get; set; }

        public Vector2 Pivot { get; set; } = new(0.5f);

        public Vector2 AnchorMin { get; set; } = new(0.5f);

        public Vector2 AnchorMax { get; set; } = new(0.5f);

        public Vector2 BackAnchorMin { get; private set; }

        public Vector2 BackAnchorMax { get; private set; }

        public Vector2 BackUpSize { get; private set; }

        public Vector2 BackPivot { get; private set; }

        public Vector2 BackPosition { get; private set; }

        internal void Apply(RectTransform rect, bool isActive)
        {
            // Saves only once: a second save after entering would store the entered place as the
            // one to return to.
            if (!_isSaved)
            {
                (BackPosition, BackPivot, BackUpSize) = (rect.AnchoredPosition, rect.Pivot, rect.SizeDelta);
                (BackAnchorMin, BackAnchorMax, _isSaved) = (rect.AnchorMin, rect.AnchorMax, true);
            }

            // A rectangle first seen at position (0, 0) with Position (100, 0) moves to (100, 0)
            // on entry and back to (0, 0) on leaving. If the first run is a leaving one, it gets
            // back the values just saved.
            rect.Pivot = isActive ? Pivot : BackPivot;
            rect.AnchorMax = isActive ? AnchorMax : BackAnchorMax;
            rect.AnchorMin = isActive ? AnchorMin : BackAnchorMin;
            rect.SizeDelta = isActive ? SizeDelta : BackUpSize;
            rect.AnchoredPosition = isActive ? Position : BackPosition;
        }
    }
}

public sealed class SetRectTransformTransition : DirectedTransition<SetRectTransformTransitionData>
{
    public override void Execute(Action? callback)
    {
        foreach (var rect in Data.Rects)
        {
            // An entry without a rectangle is logged and skipped; the others still apply and the
            // callback still comes.
            if (rect.Transform == null)
            {
                EngineLog.Warning("No Transform in SetRectTransformTransition");
                continue;
            }

            rect.Apply(rect.Transform, _isActive);
        }

        callback?.Invoke();
    }
}

/// <summary>Sets a state elsewhere, whether its own is entered or left.</summary>
public sealed class SetStateTransitionData : BasicTransitionData<SetStateTransition, SetStateTransitionData>
{
    public string State { get; set; } = "";

    public bool Force { get; set; }

    public StateTransitionContainer? Container { get; set; }
}

public sealed class SetStateTransition : BasicTransition<SetStateTransitionData>
{
    /// <summary>
    /// The callback is passed on, so the container decides when this step ends. The step has no
    /// direction, because its base is BasicTransition.
    /// </summary>
    public override void Execute(Action? callback) => Data.Container!.SetState(Data.State, callback, Data.Force);
}

/// <summary>Sets one state elsewhere when its own is entered, another when it is left.</summary>
public sealed class SetToogleStateTransitionData : BasicTransitionData<SetToogleStateTransition, SetToogleStateTransitionData>
{
    public string StateActivation { get; set; } = "";

    public string StateDeactivation { get; set; } = "";

    public bool Force { get; set; }

    public StateTransitionContainer? Container { get; set; }
}

public sealed class SetToogleStateTransition : DirectedTransition<SetToogleStateTransitionData>
{
    /// <summary>
    /// With the ids "on" and "off", entering sets "on" and leaving sets "off". Whether the switch
    /// is forced comes from Data.Force, not from the force given to SetActive.
    /// </summary>
    public override void Execute(Action? callback) =>
        Data.Container!.SetState(_isActive ? Data.StateActivation : Data.StateDeactivation, callback, Data.Force);
}

/// <summary>Shows one of several pictures while the game loads.</summary>
public sealed class RuvoRandomLoadScreen : Component
{
    private readonly List<SceneObject> ruvoPrefab = [];

    protected override void OnStarted()
    {
        if (ruvoPrefab.Count > 0)
        {
            // Next excludes its upper bound, so three entries give an index from 0 to 2.
            ruvoPrefab[Random.Shared.Next(ruvoPrefab.Count)].SetActive(true);
        }
    }
}
