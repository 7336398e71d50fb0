/*
 * Carries the reason for a lock to LockedElementDialog, which reads it while initialising. Call
 * one of the setters before the window is shown: each writes the type together with its own fields
 * and leaves the others as they were, so only the fields that belong to the current type are
 * meaningful.
 */
using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>Says why something cannot be used yet.</summary>
public sealed class LockedElementModel : BaseWindowModel<LockedElementModel>
{
    public enum LockedType
    {
        World = 0,
        Building = 1,
        LockedText = 2,
    }

    public LockedType Type { get; private set; }

    public int WorldId { get; private set; }

    public int BuildingId { get; private set; }

    public string LockedTitleLabel { get; private set; } = "";

    public string LockedLabel { get; private set; } = "";

    public void SetWorld(int id)
    {
        Type = LockedType.World;
        WorldId = id;
    }

    public void SetData(int building)
    {
        Type = LockedType.Building;
        BuildingId = building;
    }

    public void SetLockedText(string title, string label)
    {
        Type = LockedType.LockedText;
        LockedTitleLabel = title;
        LockedLabel = label;
    }
}
