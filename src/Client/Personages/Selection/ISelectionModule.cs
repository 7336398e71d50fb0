namespace Client.Personages;

/// <summary>Lets the player tap a character.</summary>
public interface ISelectionModule
{
    /// <summary>Arms or disarms the tap. Arming without a callback keeps the earlier one.</summary>
    /// <param name="withoutSelection">Leaves the selection mark as it is.</param>
    void CanBeSelected(bool value, bool withoutSelection = false, Action? callback = null);

    /// <summary>Sets the number in the control id by which a tutorial points at the character.</summary>
    void SetTutorialData(object data);
}
