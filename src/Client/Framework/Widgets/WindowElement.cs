namespace Client.Framework.Widgets;

/// <summary>The places that a widget can lead to.</summary>
public enum WindowElement
{
    Gacha = 0,
    Ship = 1,
    Unit = 2,
    Settings = 3,
    ItemInfo = 4,
    DepricatedDialog = 5,
    Map = 6,
    Zone = 7,
    Lobby = 8,
    Shop = 9,
    Achievements = 10,
    TutroialTask = 11,
    DailyTask = 12,
}
