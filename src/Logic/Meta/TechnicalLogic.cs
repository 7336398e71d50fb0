using RiziVuder.Logic.Accessors;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.AdditionalLogic;

/// <summary>Lets a context write the player's log.</summary>
[LogicElement(ElementType.LogicTechnical)]
public sealed class TechnicalLogic(LogAccessor log, SettingsAccessor settings)
{
    public static TechnicalLogic CreateClient(LogAccessor log, SettingsAccessor settings) => new(log, settings);

    /// <summary>Runs before every command and every client API call.</summary>
    [PreExecuteClientAPI]
    public void SetAccessors() => LogicLog.SetAccessor(log, settings);
}
