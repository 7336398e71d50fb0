/*
 * Plays a new player's story and stops at each lesson step where the game brings it up.
 * StopAtLesson waits for a lesson and clicks through its steps, and the Fight hook lets the walker
 * do the same before and after battles. A lesson still open holds up the play, so the calls have
 * to stand in the order in which the lessons come.
 */
using Client.Story;

namespace Harness.Tours;

/// <summary>A talk with three speakers, and every step of every lesson in its real place.</summary>
internal static class StoryStops
{
    private const int Bell = 111, UnderTheBell = 11102, PaperWind = 113;

    [TourRoute]
    public static void Lessons(Tour tour)
    {
        var player = tour.Start(new(NamedPlayer.New));
        // Counts on through all the lessons, so the stops become lesson-01, lesson-02 and so on.
        // The name is built before the allowed list is chosen, so the step named lesson-02 is also
        // the one that gets the exception.
        var stepCount = 0;
        var walker = new StageWalker(player) { Fight = Fight };

        player.Click("skip");
        StopAtLesson();
        walker.Finish();
        walker.GoHome();

        player.WaitUntil(() => player.CanClick("talk"), "the talk at the gatehouse");
        // Clicks the talk forward until three speakers are on the stage at once, which the stop
        // below is meant to show.
        while (player.Sight.Objects.Count(one => one.Get<CutSceneSlot>() != null) < 3)
        {
            player.Click("talk");
            player.Wait(0.3);
        }

        tour.Stop("talk", seconds: 4);
        walker.WaitForStage().Finish();
        walker.GoHome();

        // The lesson about wishes waits until the player is back in the hall.
        StopAtLesson();
        // Closes one window after another until the lesson begins, by "close" where it can be
        // clicked and by "back" elsewhere.
        while (!SelectionService.Active)
        {
            tour.Leave(player.CanClick("close") ? "close" : "back");
            player.Wait(1);
        }

        StopAtLesson();
        new StoryPlayer(player).ReturnToHall();

        player.Game.EnterStage(Bell);
        walker.WaitForStage();
        player.Game.EnterRoom(UnderTheBell);
        StopAtLesson();

        player.Game.Reload();
        new StoryPlayer(player).ReturnToHall();
        player.Game.EnterStage(PaperWind);
        walker.WaitForStage().Hold(1, until: () => false);
        StopAtLesson();

        void Fight()
        {
            StopAtLesson();
            new Fighter(player).Fight();
            // In these two rooms another lesson follows the battle. Elsewhere the wait for one
            // would be in vain.
            if (StageWalker.Room is "steps" or "yard")
            {
                StopAtLesson();
            }
        }

        void StopAtLesson()
        {
            player.WaitUntil(() => SelectionService.Active, "a lesson");
            while (SelectionService.Active)
            {
                // The frame of the walking hint reaches over the edge of the screen.
                tour.Stop($"lesson-{++stepCount:00}", allowed: stepCount == 2 ? ["lesson-control is off screen"] : []);
                player.Click(player.Sees("lesson-control") ? "lesson-control" : "lesson-anywhere");
                player.Wait(0.3);
            }
        }
    }
}
