/*
 * Gives mob templates concrete types to name; the classes add nothing to AbstractMob, so they
 * behave alike and differ only in their type.
 */
namespace Client.Personages;

/// <summary>A mob with the default modules.</summary>
public class CommonMobLogic : AbstractMob;

// Classes that a template may name instead; none of them replaces a module.
public sealed class GraceMobLogic : CommonMobLogic;

/// <summary>
/// To give one of these classes its own module, register the replacement in the container before
/// calling the base Initialize: AutoRegister looks for a replacement at the moment it creates the
/// module.
/// </summary>
public sealed class HorseOfficerLogic : CommonMobLogic;

public sealed class KiuMobLogic : CommonMobLogic;

public sealed class MonkLogic : CommonMobLogic;

public sealed class MonkCraneLogic : CommonMobLogic;

public sealed class MonkSnakeLogic : CommonMobLogic;

public sealed class MonkTigerLogic : CommonMobLogic;

public sealed class RobCheafLogic : CommonMobLogic;

public sealed class RobCheafMiniBossLogic : CommonMobLogic;

public sealed class RobberSpearLogic : CommonMobLogic;

public sealed class SoldCrossbowLogic : CommonMobLogic;

public sealed class SoldOfficierLogic : CommonMobLogic;

public sealed class SoldOfficierEliteLogic : CommonMobLogic;

public sealed class SoldShieldLogic : CommonMobLogic;

public sealed class SoldSwordLogic : CommonMobLogic;

public sealed class TerracotMinibossLogic : CommonMobLogic;

public sealed class TigerLogic : CommonMobLogic;

public sealed class TigerEliteLogic : CommonMobLogic;
