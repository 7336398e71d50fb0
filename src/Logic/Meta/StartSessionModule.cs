using RiziVuder.Data;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.AdditionalLogic;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic.Modules;

/// <summary>How the game is opened and closed.</summary>
[LogicElement(ElementType.Module)]
public sealed class StartSessionModule(SettingsAccessor settings, TechnicalLogic technical)
{
    public static StartSessionModule CreateClient(SettingsAccessor settings, TechnicalLogic technical) => new(settings, technical);

    [PreExecuteCommand]
    public void SetAccessors() => technical.SetAccessors();

    [Command]
    public void SetSession(LogSessionType type) => LogicLog.SetSession(type);

    [Command]
    public void SetCutScene(int tutorialId, LogTutorialType type, int block) => LogicLog.SetTutorial(tutorialId, type, block);

    [Command]
    public void SetServer(ServerType type) => settings.State.Server = type;
}
