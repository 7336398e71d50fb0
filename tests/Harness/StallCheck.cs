using Client.Framework.Widgets;
using Client.Framework.Windows;

namespace Harness;

/// <summary>Fails if a stage that is left alone never gets to a point where it waits for the player. Its exit button would hide that.</summary>
public sealed class StallCheck(TestPlayer player)
{
    private const double FrameSeconds = 0.2;
    private const double TimeoutSeconds = 40;

    private static readonly string[] Prompts = ["lesson-control", "lesson-anywhere", "skip"];

    private IWindowLogic Windows => player.Game.Services.Resolve<IGuiService>().Logic;

    private bool WaitsForPlayer => !StageWalker.IsOnStage || Windows.HasScreens || StageWalker.HasControl
        || (Fighter.IsInBattle && Fighter.Targets.Count > 0) || Prompts.Any(player.CanClick) || HasPopup;

    private bool HasPopup => player.Sight.Objects.Exists(one => one.Get<TooltipHideController>() != null);

    public void Check()
    {
        if (Wait())
        {
            return;
        }

        // The full map and the reserve hold the stage until the exit button closes them. Otherwise that button opens a dialog.
        player.Click("exit", seconds: 1);
        player.Wait(1);
        if (player.Sees("stay") || player.Sees("battle_quit_yes") || !Wait())
        {
            throw player.Game.Fail($"The stage has not waited for the player for {TimeoutSeconds} s");
        }
    }

    private bool Wait()
    {
        for (var seconds = 0.0; !WaitsForPlayer; seconds += FrameSeconds)
        {
            if (seconds > TimeoutSeconds)
            {
                return false;
            }

            player.Game.Step(FrameSeconds);
        }

        return true;
    }
}
