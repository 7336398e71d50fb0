namespace Client.Hud;

/// <summary>The sounds of the HUD; <see cref="UIData.AudioEventsData"/> holds one definition for each.</summary>
public enum UIAudioEventTypeEnum
{
    AbilityTouch = 0,
    AbilityHeaderTouch = 1,
    AbilityLongTouch = 2,
    BattleSpeedTouch = 3,
    ExitTouch = 4,
    ResourceTouch = 5,
    InitiativeTouch = 6,
    MiniMapTouch = 7,
    GroupBuffTouch = 8,
    ReserveTouch = 9,
    RoomTitleTouch = 10,
    ExitMapTouch = 11,
    OpenCurtain = 12,
    CloseCurtain = 13,
    CloseCurtainWin = 14,
    CloseCurtainLose = 15,
    ShowBubble = 16,
    ResourceClick = 17,
    ResourceCollect = 18,
    DropResources = 19,
}
