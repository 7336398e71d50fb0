namespace Client.Personages;

/// <summary>A unit of the player's team.</summary>
public abstract class AbstractUnit : AbstractPersonage
{
    public abstract void ChangeConfig(UnitModuleConfiguration newConfig);
}
