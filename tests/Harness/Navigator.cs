using System.Numerics;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Engine.Objects;

namespace Harness;

/// <summary>Moves through the windows between runs by pointer, answering the lessons, talks and announcements that appear on the way.</summary>
internal sealed class Navigator(TestPlayer player)
{
    private const double PollSeconds = 0.25;
    private const int MostPolls = 400;
    private const int MostRepeats = 20;

    /// <summary>Controls that move a lesson, a talk or an announcement on.</summary>
    private static readonly string[] Prompts =
        ["lesson-control", "lesson-anywhere", "talk", "hello", "thanks", "thank_you", "units_new_star_close", "units_new_equipment_close"];

    private bool IsInHall =>
        player.Game.Services.Resolve<IGuiService>().Logic.CurrentPersistentId == typeof(LobbyModel) && player.CanClick("set-out");

    /// <summary>Repeats a step until it returns false.</summary>
    public static void Repeat(Func<bool> step)
    {
        var count = 0;
        while (count < MostRepeats && step())
        {
            count++;
        }
    }

    /// <summary>Answers prompts and closes windows until the hall has been free for a second.</summary>
    public void ReturnToHall()
    {
        for (int poll = 0, calm = 0; calm < 4; poll++)
        {
            if (poll == MostPolls)
            {
                throw player.Game.Fail("The hall cannot be reached");
            }

            player.Wait(PollSeconds);
            calm = IsInHall ? calm + 1 : 0;
            if (calm == 0)
            {
                PressAny([.. Prompts, "close", "back"]);
            }
        }
    }

    /// <summary>Answers prompts until the condition holds.</summary>
    public void PassPromptsUntil(Func<bool> isDone, string what)
    {
        for (var poll = 0; !isDone(); poll++)
        {
            if (poll == MostPolls)
            {
                throw player.Game.Fail($"Waited in vain for {what}");
            }

            player.Wait(PressAny(Prompts) ? 0.6 : PollSeconds);
        }
    }

    public void CloseDialogs() => Repeat(() => TryClick("close"));

    /// <summary>Enters a building of the hall, unless it is still locked, and comes back.</summary>
    public void Visit(string building, Action act)
    {
        if (player.Sees(building + "/lock") || !player.CanClick(building))
        {
            return;
        }

        player.Click(building);
        player.Wait(1);
        PassPrompts();
        if (!IsInHall)
        {
            act();
        }

        ReturnToHall();
    }

    /// <summary>Presses a price. If a dialog then says what is missing, closes it and returns false.</summary>
    public bool TryPay(string name)
    {
        var dialogs = player.FindAll("close").Count;
        if (!TryClick(name))
        {
            return false;
        }

        if (player.FindAll("close").Count <= dialogs)
        {
            return true;
        }

        TryClick("close");
        return false;
    }

    public bool TryClick(string name)
    {
        if (!player.CanClick(name))
        {
            return false;
        }

        player.Click(name);
        PassPrompts();
        return true;
    }

    /// <summary>Answers prompts until none is on screen and the windows take input again.</summary>
    public void PassPrompts()
    {
        var windows = player.Game.Services.Resolve<IGuiService>().Logic;
        player.Wait(0.5);
        PassPromptsUntil(() => !windows.IsBlocked && !FindControls(Prompts).Any(), "the prompts to go away");
    }

    // The traveller's hub has a "Hello" button too, and that one is no prompt.
    private IEnumerable<SceneObject> FindControls(string[] names) =>
        names.SelectMany(name => player.FindAll(name).Where(one => name != "hello" || one.GetInParents<NewUnitDialog>() != null));

    // Doesn't wait for the control to rest: a prompt may be gone by then.
    private bool PressAny(string[] names)
    {
        var point = FindControls(names).Select(one => player.Sight.FindPressPoint(one, out _)).OfType<Vector2>().Take(1).ToList();
        point.ForEach(player.ClickAt);
        return point.Count > 0;
    }
}
