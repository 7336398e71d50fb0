namespace Client.Personages;

/// <summary>A familiar with the default modules.</summary>
public class CommonFamiliarLogic : AbstractFamiliar;

// Classes that a template may name instead; none of them replaces a module.
public sealed class AoLogic : CommonFamiliarLogic;

public sealed class ArthurLogic : CommonFamiliarLogic;

public sealed class HebiLogic : CommonFamiliarLogic;

public sealed class JackyLogic : CommonFamiliarLogic;

public sealed class WeaselLogic : CommonFamiliarLogic;

public sealed class XiaoLogic : CommonFamiliarLogic;
