/*
 * Drives the developer tools as a player would, by clicking labels, and checks the result in the
 * game's state or on the screen. StartDeveloping gets a beginner past the start screen with the
 * tools enabled. Send fills in and sends one command; Open and Run wrap it and differ in who
 * closes the cheats window. Replace does the same for a slot of the battle panel. The last two
 * tests need no player: they check the listing of commands and the debug item directly.
 */
using Base;
using Client.Battle;
using Client.DevTools;
using Client.Personages;
using Client.Scenes;
using Engine.Canvas;
using Harness;

namespace Client.Tests.DevTools;

public class DeveloperToolsTests
{
    private const int Kesta = 1907;
    private const int TestStage = 199;
    private const int NewStage = 113;

    [Fact]
    public void APlayerWithoutTheOptionSeesNoTools()
    {
        using var player = TestPlayer.Start();
        // Gives the overlay something to show, so that its absence proves more than an empty log
        // would.
        Engine.Loop.EngineLog.Warning("only for developers");
        player.Wait(1);

        Assert.DoesNotContain(player.Texts, text => text.Contains("Читы") || text.Contains("only for developers"));
        Assert.Null(CheatModel.Instance);
    }

    [Fact]
    public void TheStartScreenErasesThePlayerAndChangesTheLanguage()
    {
        // The copy must not bring the player back.
        using var player = TestPlayer.Launch(new() { IsDevelopment = true, PreparePreferences = preferences => preferences.KeepCopy().Wait() });

        player.Click("ru");
        player.Click("Erase the player");
        player.Click("Start");
        player.Game.WaitForStart();

        // Level 1 shows the erased progress, the Russian title shows the language chosen before
        // the start, and the saved text shows that the new player is stored again.
        Assert.Equal(1, player.Game.Logic.State.PlayerState.Level.Value);
        Assert.Equal("Ветта", player.Game.Logic.Static.UnitsStatic.Units[1901].Title);
        Assert.NotEmpty(player.Game.Preferences.GetText("stateProd"));
    }

    [Fact]
    public void CheatsGrantATravellerOpenTheTestStageAndWinItsBattle()
    {
        using var player = StartDeveloping();
        var state = player.Game.Logic.State;

        Open(player, "Tobrin debugging", "OpenStage", ("stageId", NewStage));
        player.WaitUntil(() => state.ExplorerState.StageId.Value == NewStage, "the stage");
        player.Game.WaitForLevel();
        // The talk button belongs to this stage, so its absence further down shows that the test
        // stage has really replaced it.
        player.WaitFor("talk");
        Open(player, "Tobrin debugging", "OpenTestScene");
        player.WaitUntil(() => state.ExplorerState.StageId.Value == TestStage, "the test stage");
        player.Game.WaitForLevel();
        Assert.False(player.Sees("talk"));
        // Opening the test scene also grants the traveller, which the beginner's state must now
        // hold with five stars.
        Assert.Equal(5, state.UnitsState.Units.Single(unit => unit.Id == Kesta).Stars.Value);

        new StageWalker(player).WaitForStage().Hold(1, until: () => Fighter.IsInBattle);
        // The panel is opened only once the player can act, so the changes below meet a battle
        // that is already waiting for input.
        player.WaitUntil(() => player.CanClick("baseAttack"), "the first turn");

        player.Click("Читы");
        player.Click("Бой");
        player.Click("foe1/open");
        player.Click("foe1/" + player.Game.Logic.Static.ExplorerStatic.Mobs[2002].Title);
        player.Click("foe1/Health: 1");
        // The click on the panel must reach the battle's stored data, not just its picture: the
        // new foe and its single health point are both read from there.
        Assert.Contains(state.BattleState.Data.Value!.Enemies.Values, foe => foe is { StaticId: 2002, CurrentHp.Value: 1 });
        player.Click("mana");
        Close(player);
        player.WaitUntil(() => player.CanClick("ultimate"), "the button to notice the mana");

        // Unlike the commands that open a stage, this one leaves the cheats window open, so Run
        // closes it.
        Run(player, "Эксплор", "WinCurrentBattle");
        player.WaitUntil(() => state.BattleState.Data.Value == null, "the battle to end");

        Run(player, "Эксплор", "SetStamina", ("value", 77));
        player.WaitFor("77");
    }

    [Fact]
    public void ABattleGoesOnWithWhoeverTheBattlePanelPutsThere()
    {
        const int Pello = 1908;
        using var player = StartDeveloping();
        Open(player, "Tobrin debugging", "OpenTestScene");
        player.WaitUntil(() => player.Game.Logic.State.ExplorerState.StageId.Value == TestStage, "the test stage");
        player.Game.WaitForLevel();
        new StageWalker(player).WaitForStage().Hold(1, until: () => Fighter.IsInBattle);
        var fighter = new Fighter(player);
        fighter.WaitForTurn();

        Replace(player, "foe1", player.Game.Logic.Static.ExplorerStatic.Mobs[2002].Title!);
        Replace(player, "foe4", player.Game.Logic.Static.ExplorerStatic.Mobs[2003].Title!);
        fighter.WaitForTurn();
        // Four different positions mean that the newcomers took places of their own and stand on
        // nobody else.
        Assert.Equal(4, Fighter.Members.OfType<AbstractMob>().Select(foe => foe.Transform.Position).Distinct().Count());

        // Replaces the very member whose turn it is, the case in which the order of turns could
        // lose its current entry.
        var acting = IIC.Get<IBattleController>().Initiative.Current.id;
        Replace(player, $"ally{Fighter.Members.WithId(acting)!.RequireModule<IParametersModule>().Slot}", player.Game.Logic.Static.UnitsStatic.Units[Pello].Title!);
        // The newcomer need not act at once, so turns are played until the initiative reaches it.
        while (IIC.Get<IBattleController>().Initiative.Current.id != Pello)
        {
            fighter.WaitForTurn();
            fighter.TakeTurn();
        }

        fighter.WaitForTurn();
        // Empties the slot of the acting member; the battle must then pass the turn to somebody
        // else.
        Replace(player, $"ally{Fighter.Members.WithId(Pello)!.RequireModule<IParametersModule>().Slot}", "Пусто");
        fighter.WaitForTurn();
        Assert.NotEqual(Pello, IIC.Get<IBattleController>().Initiative.Current.id);

        foreach (var slot in new[] { 1, 2, 3, 4 })
        {
            Replace(player, $"foe{slot}", "Пусто");
        }

        // With the last foe removed there is no further turn to wait for, and WaitForTurn reports
        // this with false.
        Assert.False(fighter.WaitForTurn());
    }

    [Fact]
    public void ABattlePanelsRowIsEmptyOnceItsFoeHasFallen()
    {
        using var player = StartDeveloping();
        Open(player, "Tobrin debugging", "OpenTestScene");
        player.WaitUntil(() => player.Game.Logic.State.ExplorerState.StageId.Value == TestStage, "the test stage");
        player.Game.WaitForLevel();
        new StageWalker(player).WaitForStage().Hold(1, until: () => Fighter.IsInBattle);
        var fighter = new Fighter(player);
        fighter.WaitForTurn();

        var foe = Fighter.Targets[0].Get<AbstractMob>()!;
        // The row is named after the foe's position in the stored battle, because the order of
        // Targets need not match the rows.
        var row = $"foe{player.Game.Logic.State.BattleState.Data.Value!.Enemies[foe.GetId()!.Value].Position}";

        OpenPanel();
        // One health point lets a single strike fell the foe.
        player.Click($"{row}/Health: 1");
        Close(player);
        player.Wait(1);
        fighter.Strike(foe.Object);
        // The panel was closed for the strike, so it is opened again to see the row after the
        // fall.
        OpenPanel();

        player.WaitUntil(() => !player.CanClick($"{row}/Health: 1"), "the row of the fallen foe");
        player.WaitFor($"{row}/Пусто");
        // Two other rows still offer the button, so the fall has emptied the foe's own row and not
        // the whole panel.
        Assert.Equal(2, new[] { "foe1", "foe2", "foe3", "foe4" }.Count(other => player.CanClick($"{other}/Health: 1")));

        void OpenPanel()
        {
            player.Click("Читы");
            player.Click("Бой");
        }
    }

    [Fact]
    public void TheOverlayShowsWarningsAndAnUnreadableArgumentRunsNothing()
    {
        using var player = StartDeveloping();
        var experience = player.Game.Logic.State.PlayerState.Exp.Value;
        // The error is announced to the log before the command that causes it.
        player.Game.Log.Expect("Некорректные данные");

        Engine.Loop.EngineLog.Warning("mind the step\nit is wet\nand long");
        // The line break in the message appears as a space in the overlay.
        player.WaitFor("Warning: mind the step it is wet");
        player.WaitUntilGone("Warning: mind the step it is wet");
        player.Click("Читы");
        player.Click("Мета");
        // Sent without typing a value, so the argument cannot be read and the experience must stay
        // as it was.
        player.Click("AddPlayerExp/send");

        player.WaitFor("Exception: ClientException: Некорректные данные");
        Assert.Equal(experience, player.Game.Logic.State.PlayerState.Exp.Value);
    }

    [Fact]
    public void EachMethodNameIsListedOnceInOrdinalOrder()
    {
        var commands = UniversalReflectionPanel.FindCommands([new First(), new Second()]).Select(command => command.Method.ToString());

        // Sorting is done within each object, so Add of the second follows everything of the
        // first. Ordinal order puts TestZ before Tests, since a capital Z comes before a small s.
        // Of the methods named Buy, only the one declared first in the first object remains.
        Assert.Equal(["Void Buy(Int32, Int32)", "Void TestZ()", "Void Tests()", "Void Add()"], commands);
    }

    [Fact]
    public void ADebugItemFollowsItsValuesAndSkipsIgnoredOnes()
    {
        using var game = OffscreenGame.Start();
        var item = new TemplateStage(game).ShowXml("""<column id="lines"><DebugItemView container="#lines" ignoreValues="secret"/></column>""");
        var (list, bits) = (new ObservableList<string> { "a" }, new ObservableValue<int>(2));
        // The list has no element at index 1 yet, so its line starts without a value. The flag
        // asks whether all bits of the value lie within the mask: 2 fits into 6, but 7 has the
        // lowest bit outside it.
        item.Get<DebugItemView>()!.AddValue("secret", 1).AddReactiveValue("second", list, 1).AddReactiveValueFlag("fits", bits, 6);
        Assert.Equal(["second ", "fits True"], Lines());

        list.Add("b");
        bits.Value = 7;

        Assert.Equal(["second b", "fits False"], Lines());

        IEnumerable<string> Lines() => item.GetAllInChildren<TextLabel>().Select(label => label.Text);
    }

    private static TestPlayer StartDeveloping()
    {
        var player = TestPlayer.Launch(new(NamedPlayer.Beginner) { IsDevelopment = true });
        player.Click("Start");
        player.Game.WaitForStart();
        return player;
    }

    // A command that opens a window closes the cheats itself.
    private static void Open(TestPlayer player, string category, string command, params (string Name, int Value)[] arguments)
    {
        Send(player, category, command, arguments);
        player.WaitUntilGone("categories");
    }

    private static void Run(TestPlayer player, string category, string command, params (string Name, int Value)[] arguments)
    {
        Send(player, category, command, arguments);
        Close(player);
    }

    /// <summary>
    /// Each argument has its own field, named after the command and the argument; it is clicked
    /// first so that the typing goes there.
    /// </summary>
    private static void Send(TestPlayer player, string category, string command, (string Name, int Value)[] arguments)
    {
        player.Click("Читы");
        player.Click(category);
        player.ScrollTo(command);
        foreach (var (name, value) in arguments)
        {
            player.Click($"{command}/{name}");
            player.Type($"{value}");
        }

        player.Click($"{command}/send");
    }

    /// <summary>
    /// Puts the named member into a slot, or clears the slot when the name is the panel's word for
    /// empty.
    /// </summary>
    private static void Replace(TestPlayer player, string slot, string name)
    {
        player.Click("Читы");
        player.Click("Бой");
        player.Click($"{slot}/open");
        player.Click($"{slot}/{name}");
        Close(player);
    }

    /// <summary>
    /// Waits until the window is gone, so that the caller's next click meets the game and not the
    /// cheats.
    /// </summary>
    private static void Close(TestPlayer player)
    {
        player.Click("close");
        player.WaitUntilGone("categories");
    }

    private sealed class First : IDisposable
    {
        public int Size { get; set; }

        public void Tests() => Size++;

        public void TestZ() => Size++;

        public void Buy(int group, int slot) => Size += group + slot;

        public void Buy(int offer) => Size += offer;

        /// <summary>
        /// Returns a value, which keeps it off the list of commands.
        /// </summary>
        public int Count() => Size;

        /// <summary>
        /// Returns nothing and takes nothing, yet must not be listed as a command; the same holds
        /// for the setter of Size.
        /// </summary>
        public void Dispose() => Size = 0;
    }

    private sealed class Second
    {
        public void Buy()
        {
        }

        public void Add()
        {
        }
    }
}
