/*
 * Sets up a two-unit team on a stage with four scripts, which change health or kill when run by
 * index. Tests either run a script or call a module inside the game loop, then advance the game by
 * a measured time and look at clips, effects and numbers. The times are chosen to fall shortly
 * before and after the moment something should change, so a changed duration in a module can break
 * them. Two tests add small templates of their own to reach modules that the arena's units do not
 * expose.
 */
using System.Numerics;
using Client.Hud;
using Client.Personages;
using Client.Scenes;
using Client.Story;
using Client.Tests.Battle;
using CoreGameplay;
using Engine.Animation;
using Engine.Objects;
using static Client.Tests.Personages.Figures;

namespace Client.Tests.Personages;

/// <summary>The modules of a unit that explores the test stage.</summary>
public sealed class UnitModuleTests : IDisposable
{
    /// <summary>
    /// Indexes into the list of scripts that the callback below returns; the two must keep the same
    /// order.
    /// </summary>
    private const int Hurt = 0, Heal = 1, KillVetta = 2, Graze = 3;
    private const double NumberDelay = 0.15;

    private readonly Arena _arena = new([Arena.Blade, Arena.Guard], design =>
    {
        // Written into the design so that the test of delayed numbers knows the exact interval.
        design["settings"]!["wait_getting_hit_digits"] = NumberDelay;
        // Starts as a loss of 1 and is then cut to a hundredth of a point, too little to change a
        // whole number on its own in most cases.
        var graze = Arena.ChangeHealth(-1);
        graze["impact_unit"]!["value"] = Arena.Number(-0.01);
        return [Arena.ChangeHealth(-20), Arena.ChangeHealth(10), Arena.Kill(design, Arena.Blade), graze];
    });

    private readonly AbstractPersonage _vetta;

    /// <summary>
    /// Field initializers run before this body, so the arena exists and its members can be found.
    /// </summary>
    public UnitModuleTests() => _vetta = Find("blade");

    private static IUnitsControl Team => IIC.Get<IUnitsControl>();

    private Scene Scene => _vetta.Object.Scene;

    [Fact]
    public void AHitLocksTheTeamUntilTheReactionIsOverAndAHealShowsItsEffect()
    {
        _arena.RunScript(Hurt);
        // Looks into the middle of the reaction; 0.6 later, at 0.8 in all, it must be over and
        // control given back.
        _arena.Game.Run(0.2);
        Assert.Equal("hit", _vetta.Figure().Clip!.Name);
        Assert.True(_arena.Player.Sees("20"));
        Assert.False(Team.HasControl);
        _arena.Game.Run(0.6);
        Assert.True(Team.HasControl);

        _arena.RunScript(Heal);
        _arena.Game.Run(0.2);
        // Two effects, for a team of two.
        Assert.Equal(2, Scene.FindEffects("fx_Heal").Count);
        // Unlike a hit, a heal must not take control away, not even while its effect is showing.
        Assert.True(Team.HasControl);
        _arena.Game.Run(2.2);
        Assert.Empty(Scene.FindEffects("fx_Heal"));
    }

    [Fact]
    public void AFallenUnitLeavesTheTeamAndComesBackWhole()
    {
        _arena.RunScript(KillVetta);
        var clips = _arena.Sample(1.6, () => _vetta.Figure().Clip!.Name);
        // A fatal blow goes straight to the death and must not pass through the "hit" clip.
        Assert.DoesNotContain("hit", clips);
        Assert.False(_vetta.Object.IsActive);
        Assert.Single(Scene.FindEffects("fx_Death_Unit"));
        // The fallen unit's interface module has to be gone, not merely hidden.
        Assert.Null(_vetta.GetModule<IPersonageUIModel>());
        Assert.True(Team.HasControl);

        _arena.Game.Loop.Enter(() => Team.Restore(Arena.Blade));
        _arena.Game.Run(0.5);

        // Full alpha shows that nothing of the fading out remains on the restored figure.
        Assert.Equal(("idle", 255), (_vetta.Figure().Clip!.Name, (int)_vetta.Figure().Color.Alpha));
        Assert.NotNull(Scene.FindPuppet("blade_familiar_small"));
        Assert.NotNull(_vetta.GetModule<IExplorerModule>());
    }

    [Fact]
    public void ALoopingEffectRunsUntilEveryStartIsStopped()
    {
        var effects = _vetta.RequireModule<IEffectModule>();
        int Play(bool state)
        {
            _arena.Game.Loop.Enter(() => effects.Play("courage", state, loop: true));
            return Scene.FindEffects("courage").Count;
        }

        // Starts are counted, but only one effect is shown. The count goes 1, 2, 1, 0, 0, 1: the
        // first stop leaves one start open, and the surplus stop must not push it below zero, or
        // the last start would show nothing.
        Assert.Equal([1, 1, 1, 0, 0, 1], [Play(true), Play(true), Play(false), Play(false), Play(false), Play(true)]);
    }

    [Fact]
    public void AutoPlayedEffectsKeepTheUnitBusyAndWrongObjectsAreReported()
    {
        var effects = Find("guard").RequireModule<IEffectModule>();
        _arena.Game.Loop.Enter(() => effects.Play("AutoPlayPS|around-hello"));
        // The effect is expected to last twice its main duration; the module is checked 0.1 before
        // that moment and 0.1 after it.
        var lifetime = 2 * Scene.FindEffects("hello").Single().MainDuration;
        _arena.Game.Run(lifetime - 0.1);
        Assert.True(effects.Active);
        _arena.Game.Run(0.2);
        Assert.False(effects.Active);
        Assert.Empty(Scene.FindEffects("hello"));

        // The entry is announced before the call that causes it. The name leads to a particle
        // effect, which cannot be played as a sequence, so the module must report it and stay
        // idle.
        _arena.Game.Log.Expect("[Personage/EffectModule]");
        _arena.Game.Loop.Enter(() => effects.Play("AutoPlaySequence|around-hello"));
        Assert.False(effects.Active);
        Assert.Equal(1, _arena.Game.Log.Count("[AutoPlaySequence|] is not a frame sequence animation (Animator)"));
    }

    [Fact]
    public void FrameSequencesAreShownByEventsAndAnAutoPlayedOneEndsWithItsClip()
    {
        _arena.Game.Content.Templates.Add("with-sequence", """
            <object>
              <UnitData animator="#view" personageUIData="#overlay">
                <selectionData selectionObj="#mark" outlineObj="#mark"/>
                <IdentifiersData id="spark" obj="#spark"/>
              </UnitData>
              <SortingGroup/>
              <puppet id="view" puppet="blade"/>
              <puppet id="spark" puppet="lonely_sootling" active="no"/>
              <overlay id="overlay" active="no" class="blades"/>
              <object id="mark" active="no"/>
            </object>
            """);
        var root = _arena.Game.Content.Templates.Create("with-sequence")!;
        var sequence = root.Find("spark")!.Get<Animator>()!;
        // The module is tested without a personage: the container gets only the data and the view,
        // and the data goes in first because the view module is built on that container.
        using var modules = new ModuleContainer();
        modules.Register<Data>(root.Get<UnitData>());
        modules.Register<IViewModule>(new UnitViewModule(modules));
        var effects = new UnitEffectModule(new CoroutineTaskManager(), modules);
        (bool Shown, bool Flag, bool Busy) After(string eventName, double seconds = 0)
        {
            // Sends one event, lets the given time pass and reads whether the sequence is shown,
            // its flag is set and the module is busy.
            _arena.Game.Loop.Enter(() => effects.Play(eventName));
            _arena.Game.Run(seconds);
            return (sequence.Object.IsActive, sequence.GetBool(EffectModule.SEQUENCE_STR), effects.Active);
        }

        Assert.Equal((true, true, false), After("PlaySequence|spark"));
        Assert.Equal((false, false, false), After("StopSequence|spark"));
        // Sampled 0.1 before the clip ends. Only the auto-played form makes the module busy; a
        // plain PlaySequence runs until its stop event.
        Assert.Equal((true, false, true), After("AutoPlaySequence|spark", sequence.Clips[0].Seconds - 0.1));
        // The unrelated event changes nothing itself. It lets another 0.2 pass, which takes the
        // sequence 0.1 beyond its end.
        Assert.Equal((false, false, false), After("an event of another module", 0.2));
    }

    [Fact]
    public void DelayedNumbersAppearOneAfterAnotherAndAnUnchangedHealthIsADodge()
    {
        // Takes the health off its whole number, so that the next graze leaves the shown value as it is.
        _arena.RunScript(Graze);
        _arena.Game.Run(2.5);

        _arena.RunScript(Hurt);
        _arena.RunScript(Graze);
        // With a delay of 0.15 the numbers are due at 0.15 and 0.30. The checks fall at 0.10, 0.20
        // and 0.35: first the clip and the dodge effect without a number, then "20" alone, then
        // "Miss" as well.
        _arena.Game.Run(NumberDelay - 0.05);
        Assert.Equal("hit", _vetta.Figure().Clip!.Name);
        Assert.NotEmpty(Scene.FindEffects("fx_Dodge"));
        Assert.False(_arena.Player.Sees("20"));

        _arena.Game.Run(0.1);
        Assert.Equal((true, false), (_arena.Player.Sees("20"), _arena.Player.Sees("Miss")));
        _arena.Game.Run(NumberDelay);
        Assert.True(_arena.Player.Sees("Miss"));
    }

    [Fact]
    public void ASecondBacklightRestartsTheHalfSecond()
    {
        var outline = _vetta.Object.Get<UnitData>()!.Selection.OutlineObj!;
        _vetta.View().Backlight();
        _arena.Game.Run(0.3);
        _vetta.View().Backlight();
        // Now 0.7 after the first call but only 0.4 after the second. Had the first half second
        // gone on running, the outline would be off by now.
        _arena.Game.Run(0.4);
        Assert.True(outline.IsActive);
        _arena.Game.Run(0.2);
        Assert.False(outline.IsActive);
    }

    [Fact]
    public void AFamiliarFinishesItsCrossFadeAndHoldsBackItsOutlineUntilThen()
    {
        var familiar = _vetta.RequireModule<IFamiliarModule>();
        var outline = _vetta.Object.GetInChildren<FamiliarData>()!.Selection.OutlineObj!;
        // All three requests arrive within one entry into the loop, so the wish to shrink comes
        // while the growth has barely begun.
        _arena.Game.Loop.Enter(() =>
        {
            familiar.Show(true);
            familiar.Outline(true);
            familiar.Show(false);
        });
        _arena.Game.Run(0.2);
        // An alpha well between 0 and 255 shows that the fade is still under way, and the outline
        // asked for earlier has to wait.
        Assert.InRange(Scene.FindPuppet("blade_familiar")!.Color.Alpha, 60, 200);
        Assert.False(outline.IsActive);
        _arena.Game.Run(0.3);

        // The growth was completed in spite of the later request to shrink, and the outline
        // appeared with it.
        Assert.Equal((true, false, true), (familiar.IsActive, familiar.IsChibi, outline.IsActive));
    }

    [Fact]
    public void AFamiliarThatShrinksWhileItsUnitIsAwayReturnsToItsPlace()
    {
        var familiar = _vetta.RequireModule<IFamiliarModule>();
        var root = _vetta.Object.GetInChildren<AbstractFamiliar>()!.Object.Transform;
        var figure = _vetta.RequireModule<IViewModule>().GetViewTransform()!;
        // The local position is compared, as that is what has to be restored when the familiar is
        // small again.
        var place = root.LocalPosition;
        _arena.Game.Loop.Enter(() => familiar.Show(true));
        _arena.Game.Run(1);

        _arena.Game.Loop.Enter(() =>
        {
            // The figure is moved in the same entry in which the shrinking starts, so a place
            // worked out from the figure would be 500 off.
            figure.LocalPosition += new Vector3(500, 0, 0);
            familiar.Show(false);
        });
        _arena.Game.Run(1);

        Assert.Equal((true, place), (familiar.IsChibi, root.LocalPosition));
    }

    [Fact]
    public void ADummyTakesTapsOnlyWhileItIsArmedAndNeverGainsModules()
    {
        _arena.Game.Content.Templates.Add("dummy", """
            <object>
              <UnitDummyLogic/>
              <UnitData animator="#view" personageUIData="#overlay"><selectionData selectionObj="#mark"/></UnitData>
              <SortingGroup sortingOrder="500"/>
              <BoxCollider size="200 200"/>
              <puppet id="view" active="no"/>
              <object id="mark" active="no"/>
              <overlay id="overlay" active="no" class="blades"/>
            </object>
            """);
        var dummy = _arena.Game.Content.Templates.Create("dummy")!.Get<UnitDummyLogic>()!;
        dummy.Initialize(new object());
        // A change to battle is what could add modules to a personage; the last check makes sure
        // that the dummy got no battle module from it.
        dummy.ChangeState(PersonageState.Battle, null);
        dummy.View().ContainerPosition = _vetta.Transform.Position + new Vector3(0, 520, 0);
        var selection = dummy.RequireModule<ISelectionModule>();
        var taps = 0;

        selection.CanBeSelected(true, callback: () => taps++);
        Assert.True(dummy.Object.Find("mark")!.IsActive);
        _arena.Player.Click(dummy.Object);
        // The second click hits the same spot while the dummy is disarmed, so the count has to
        // stay at 1.
        selection.CanBeSelected(false);
        _arena.Player.Click(dummy.Object);
        selection.SetTutorialData(12);

        Assert.Equal(1, taps);
        // The number given as tutorial data becomes the end of the control's id.
        Assert.Equal("tutor_base_attack_12", ((IControlId)selection).Id);
        Assert.Null(dummy.GetModule<IBattleModule>());
    }

    public void Dispose() => _arena.Dispose();
}
