namespace Client.Personages;

/// <summary>A unit's access to its familiar. Without a familiar the queries return false and the operations do nothing.</summary>
public interface IFamiliarModule
{
    /// <summary>The full-size form is shown.</summary>
    bool IsActive { get; }

    /// <summary>Either form is shown.</summary>
    bool IsEnabled { get; }

    /// <summary>The small form is shown.</summary>
    bool IsChibi { get; }

    /// <summary>True grows to the full-size form, false shrinks to the small one.</summary>
    void Show(bool state);

    /// <summary>True shows the small form, false hides the familiar.</summary>
    void Enable(bool state);

    void Outline(bool state);

    void Motion(bool state);

    /// <summary>Cancels a pending return to the small form.</summary>
    void PrepareBeforeUnitUseAbility();

    /// <param name="meleeParameters">The unit's run-in; null for a ranged ability.</param>
    void PrepareForUseAbility(int mainTarget, string id, MeleeParameters? meleeParameters);

    /// <summary>Plays the familiar's part of the ability with this animation id.</summary>
    void UseAbility(string id);

    void ChangeState(PersonageState state);

    void UpdateSortingOrder(int value);

    void UpdateSortingLayer(int value);
}
