using Engine.Canvas;
using Engine.Objects;

namespace Client.Models;

/// <summary>Shows the player's id on the frame-rate overlay.</summary>
public sealed class StatsInfoView : Component
{
    private readonly TextLabel _playerId = null!;

    /// <summary>The view that was initialised last.</summary>
    public static StatsInfoView? Instance { get; private set; }

    public void Init()
    {
        _playerId.Text = $"Player Id: {Object.Loop.Preferences.GetText("id")}";
        Instance = this;
    }

    protected override void OnDestroyed()
    {
        if (Instance == this)
        {
            Instance = null;
        }
    }
}
