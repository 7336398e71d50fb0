namespace Client.Personages;

/// <summary>A character's health as the overlay shows it.</summary>
public interface IHealthModule
{
    int CurrentHealth { get; }

    int MaxHealth { get; }
}
