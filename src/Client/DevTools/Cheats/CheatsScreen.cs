/*
 * Builds one button per category and switches between two panels: the battle rows and the list of
 * methods that UniversalReflectionPanel makes from a category's objects. A command that needs the
 * window out of the way goes through RunAfterClosing, which closes the window, waits until it is
 * gone and only then runs the command. The flag _isClosing spans that time and is reset by the
 * next showing. Showing and hiding also report their state to the explorer's controller.
 */
using Client.Explorer;
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Story;
using Engine.Canvas;
using Engine.Loop;
using Engine.Templates;

namespace Client.DevTools;

/// <summary>The cheat window: a button for each category, and the panel of the chosen one.</summary>
public sealed class CheatsScreen : BaseWindow<CheatViewModel>
{
    private readonly UniversalReflectionPanel _panel = null!;
    private readonly BattleCheatLogic _battle = null!;
    private readonly Template _prefab = null!;
    private ExplorerFacade _facade = null!;
    private IGuiService _gui = null!;
    private CutSceneService _story = null!;
    private bool _isClosing;

    [Inject]
    public void Init(ExplorerFacade facade, IGuiService gui, CutSceneService story)
    {
        _facade = facade;
        _gui = gui;
        _story = story;
    }

    /// <summary>Closes the window, ends a running cut scene if asked to, and then runs the command. Further commands are ignored meanwhile.</summary>
    public void RunAfterClosing(Action command, bool endsCutScene)
    {
        if (!_isClosing)
        {
            _isClosing = true;
            Object.Loop.Start(CloseAndRun(command, endsCutScene));
        }
    }

    protected override void OnIniting(CheatViewModel model)
    {
        _battle.Init();
        // Removes the buttons of an earlier opening; without this each opening would add the whole
        // set again.
        _prefab.Parent!.DestroyChildren();
        AddCategory("Бой", OnBattle);
        foreach (var (label, objects) in model.Objects)
        {
            AddCategory(label, () => OnReflection(objects));
        }

        // The battle button stands first, but the window opens with the first category of the
        // model.
        OnReflection(model.Objects.First().Value);
    }

    protected override void OnShowing(Action callback)
    {
        // Reset here and not after the command, so one showing accepts one command at most.
        _isClosing = false;
        _facade.Controller.SetActivationState(ActivationState.ShowGui);
        base.OnShowing(callback);
    }

    protected override void OnHiding(Action callback)
    {
        _facade.Controller.SetActivationState(ActivationState.HideGui);
        base.OnHiding(callback);
    }

    /// <summary>
    /// The window must be inactive and the window service unblocked before the command runs, since
    /// the command may open a window of its own.
    /// </summary>
    private IEnumerator<Wait?> CloseAndRun(Action command, bool endsCutScene)
    {
        Close();
        yield return Wait.Until(() => !Object.IsActive && !_gui.Logic.IsBlocked);
        // Asks for the stop again in every frame until the controller reports no cut scene, so the
        // command can't start under one. Without endsCutScene a running scene is left alone.
        while (endsCutScene && _facade.Controller.HasCutScene)
        {
            _story.Stop();
            yield return Wait.NextFrame;
        }

        command();
    }

    private void AddCategory(string label, Action onClick)
    {
        var button = _prefab.Create<Button>(_prefab.Parent);
        button.Object.GetInChildren<TextLabel>(includeInactive: true)!.Text = label;
        button.Click.Add(onClick);
    }

    private void OnReflection(IReadOnlyList<object> list)
    {
        _panel.Object.SetActive(true);
        _battle.Object.SetActive(false);
        _panel.Init(list);
    }

    /// <summary>
    /// Activating the battle object is what makes BattleCheatLogic subscribe to a running battle;
    /// OnReflection deactivates it and so ends the subscriptions.
    /// </summary>
    private void OnBattle()
    {
        _panel.Object.SetActive(false);
        _battle.Object.SetActive(true);
    }
}
