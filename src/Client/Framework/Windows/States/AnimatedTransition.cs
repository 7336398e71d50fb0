using Engine.Animation;
using Engine.Loop;

namespace Client.Framework.Windows.States;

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
        var player = Data.Animation ?? throw new InvalidOperationException($"A transition of '{Data.Object}' has no clip player");
        player.Object.SetActive(true);
        if (!player.Clips.ContainsKey(Data.AnimationClip) && Data.Clips?.Clips.GetValueOrDefault(Data.AnimationClip) is { } missing)
        {
            player.Add(missing);
        }

        if (!player.Clips.TryGetValue(Data.AnimationClip, out var clip))
        {
            EngineLog.Error($"'{player.Object}' has no clip '{Data.AnimationClip}'");
            callback?.Invoke();
            return;
        }

        player.Speed = _isActive != Data.IsAnimationClipReversed ? 1 : -1;
        player.Play(clip);
        if (!_force)
        {
            player.Object.Loop.Start(WaitForEnd(player, callback));
            return;
        }

        player.Time = player.Speed > 0 ? clip.Seconds : 0;
        player.Sample();
        player.Stop();
        callback?.Invoke();
    }

    // If the view is closed meanwhile, its clip never reaches the end.
    private static IEnumerator<Wait?> WaitForEnd(ClipPlayer player, Action? callback)
    {
        while (player is { IsPlaying: true, IsLive: true })
        {
            yield return Wait.NextFrame;
        }

        callback?.Invoke();
    }
}
