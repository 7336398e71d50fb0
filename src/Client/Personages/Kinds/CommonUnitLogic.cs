namespace Client.Personages;

/// <summary>A unit with the default modules.</summary>
public class CommonUnitLogic : AbstractUnit;

// Classes that a template may name instead; none of them replaces a module.
public sealed class DeserterLogic : CommonUnitLogic;

public sealed class HildLogic : CommonUnitLogic;

public sealed class KarenaLogic : CommonUnitLogic;

public sealed class KiuLogic : CommonUnitLogic;

public sealed class PartisanLogic : CommonUnitLogic;

public sealed class PatangLogic : CommonUnitLogic;

public sealed class PiyaoLogic : CommonUnitLogic;

public sealed class PupilLogic : CommonUnitLogic;

public sealed class SunUkunLogic : CommonUnitLogic;

public sealed class VikingLogic : CommonUnitLogic;
