namespace Client.Personages;

/// <summary>Creates the animator that fits a character's kind. The character's module container disposes it.</summary>
public interface IAnimationController
{
    IUnitAnimator RegisterUnit(UnitData unitData);

    IFamiliarAnimator RegisterFamiliar(FamiliarData familiarData);

    IMiniFamiliarAnimator RegisterMiniFamiliar(MiniFamiliarData miniFamiliarData);

    IMobAnimator RegisterMob(MobData mobData);
}
