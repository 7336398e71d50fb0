using RiziVuder.Logic.AdditionalLogic;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>How the game is opened and closed.</summary>
[LogicElement(ElementType.Module)]
public sealed class StartSessionModule(TechnicalLogic technical)
{
    public static StartSessionModule CreateClient(TechnicalLogic technical) => new(technical);

    [PreExecuteCommand]
    public void SetAccessors() => technical.SetAccessors();
}
