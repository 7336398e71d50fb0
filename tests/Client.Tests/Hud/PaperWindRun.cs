using Client.Explorer;
using Client.Scenes;
using Harness;
using RiziVuder.Data;
using RiziVuder.Logic;

namespace Client.Tests.Hud;

/// <summary>A run through the Temple of the Paper Wind, for tests of what is shown over a stage.</summary>
internal static class PaperWindRun
{
    public const int Stage = 113, FirstFight = 1130101, Mill = 1130102, WayToLoft = 1130192, Gust = 1130202, Letter = 1130301;

    /// <summary>Enters the stage directly and waits until its first fade is over.</summary>
    public static TestPlayer Start(GameOptions? options = null, int stage = Stage)
    {
        var player = TestPlayer.Start(options);
        player.Game.EnterStage(stage);
        player.WaitUntil(() => IIC.Find<IEnviromentControl>() is { CurrentRoomId: not null, IsChangingRoom: false }, "the first room");
        player.Wait(0.5);
        return player;
    }

    /// <summary>Activates a thing as a tap or a contact would, wherever the team stands.</summary>
    public static void Activate(this TestPlayer player, int thing, ActivationTriggerType trigger = ActivationTriggerType.TapObject) =>
        player.Game.Loop.Enter(() => IIC.Get<IExplorerCommands>().InteractiveActivation(thing, trigger, _ => { }));

    public static void Send(this TestPlayer player, Action<ICommands> command) => player.Game.Loop.Enter(() => command(player.Game.Logic.Commands));

    /// <summary>Starts the first fight and returns at the player's first turn.</summary>
    public static Fighter StartFight(this TestPlayer player, int thing = FirstFight)
    {
        player.Activate(thing, ActivationTriggerType.ContractGroup);
        var fighter = new Fighter(player);
        fighter.WaitForBattle();
        fighter.WaitForTurn();
        return fighter;
    }
}
