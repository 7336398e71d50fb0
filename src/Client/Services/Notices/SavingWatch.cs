using Engine.Objects;

namespace Client.Services;

/// <summary>Tells the player when the game can no longer be saved and when it can again, and keeps trying in between.</summary>
public sealed class SavingWatch : Component
{
    private const double RetrySeconds = 5;

    private Notices _notices = null!;
    private double _nextTry;

    public void Init(Notices notices) => _notices = notices;

    protected override void OnUpdate()
    {
        var (store, now) = (Object.Loop.Preferences, Object.Loop.Time.RealSeconds);
        if (!store.IsSaving && now >= _nextTry)
        {
            store.Flush();
            _nextTry = now + RetrySeconds;
        }

        if (store.IsSaving != _notices.IsSaving)
        {
            _notices.IsSaving = store.IsSaving;
            _notices.Add(store.IsSaving ? "notice_saving_again" : "notice_not_saving");
        }
    }
}
