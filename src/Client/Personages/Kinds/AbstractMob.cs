namespace Client.Personages;

/// <summary>An enemy.</summary>
public abstract class AbstractMob : AbstractPersonage;
