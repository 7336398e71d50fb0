/*
 * Builds the animator for each kind of character from its data. Each call makes a new one and
 * keeps no reference, so registering the same data twice gives two.
 */
namespace Client.Personages;

/// <inheritdoc cref="IAnimationController"/>
public sealed partial class AnimationController : IAnimationController
{
    public IUnitAnimator RegisterUnit(UnitData unitData) => new UnitAnimator(unitData);

    public IFamiliarAnimator RegisterFamiliar(FamiliarData familiarData) => new FamiliarAnimator(familiarData);

    public IMiniFamiliarAnimator RegisterMiniFamiliar(MiniFamiliarData miniFamiliarData) => new MiniFamiliarAnimator(miniFamiliarData);

    public IMobAnimator RegisterMob(MobData mobData) => new MobAnimator(mobData);
}
