using System.Numerics;
using Engine.Canvas;
using Engine.Loop;

namespace Client.Hud;

/// <summary>The root of a stage's HUD: its modes, fades, curtain and sounds, and the notices that refresh its widgets.</summary>
public interface IUIController
{
    /// <summary>Loads the HUD template. Call it before the input controller collects the canvases.</summary>
    void PreInitialize();

    void Initialize();

    /// <summary>Queues a full-screen fade. <see cref="FadeTypeEnum.InOut"/> also reports <see cref="FadeTypeEnum.In"/> halfway.</summary>
    void Fade(FadeTypeEnum fadeType, Action<FadeTypeEnum>? complete);

    /// <summary>Shows or hides the stage widgets and the shared widgets.</summary>
    void Enable(bool value);

    /// <summary>Returns a coroutine that closes (true) or opens the curtain. The caller plays the closing sound.</summary>
    IEnumerator<Wait?> Switch(bool on);

    /// <summary>Locks the HUD while the team is on its way to another room or place.</summary>
    void RoomChangeMode(bool on);

    void BattleMode();

    void StageMode();

    void FullMapMode(bool on);

    void ReserveMode(bool on);

    /// <summary>The team started or stopped walking.</summary>
    void UnitMoveMode(bool on);

    /// <summary>
    /// Answers a click on nothing: shows how the team walks and what can be used, in a battle the targets, and under a panel its way out.
    /// </summary>
    void PointTheWay();

    void UpdateForBattleState();

    void UpdateForSelectedAbility();

    void UpdateForNewMobOrWave();

    void UpdateForBattleTurn();

    void UpdateForInitiative();

    void UpdateForRoom();

    void UpdateForMobRemove();

    void UpdateForInteractiveObject(string roomId, string id);

    void AudioEvent(UIAudioEventTypeEnum type);

    /// <summary>Converts a world position to HUD units, measured from the centre of the screen.</summary>
    Vector2 GetCanvasPosition(Vector3 worldPosition);

    /// <summary>Returns the position of a marker rectangle in HUD units, measured from the centre of the screen.</summary>
    Vector2 TransformPoint(RectTransform rect);
}

public enum FadeTypeEnum
{
    In = 0,
    Out = 1,
    InOut = 2,
    OutIn = 3,
}
