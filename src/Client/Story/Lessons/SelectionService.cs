using Client.Framework.Windows;
using Engine.Loop;
using Engine.Templates;
using RiziVuder.Logic.Static;
using Systems.Contracts;

namespace Client.Story;

/// <summary>Runs lesson steps: shows the speaker and frames the step's control, from an open window or from the scene.</summary>
public sealed class SelectionService : IDisposable
{
    private const string ViewPath = "Services/SelectionView";

    private readonly GuiFacade _gui;
    private readonly SelectionView _view;
    private readonly List<IControlId> _roomControls = [];
    private Routine? _search;

    public SelectionService(GuiFacade gui, IElementsManager manager)
    {
        _gui = gui;
        _view = gui.Root.Object.Loop.Assets.Get<Template>(ViewPath).Create<SelectionView>(gui.Root.Object);
        manager.SetInjectGameObject(_view.Object);
        _view.Object.SetActive(false);
    }

    /// <summary>True from the start of a step until its end.</summary>
    public static bool Active { get; private set; }

    /// <summary>True while a step asks the player to walk: the stage is bright then, but nothing in it takes a click.</summary>
    public static bool AsksToWalk { get; private set; }

    /// <summary>Registers controls of a scene. They replace earlier ones with the same ids.</summary>
    public void SetRoomControls(IEnumerable<IControlId> controls)
    {
        IControlId[] added = [.. controls];
        _roomControls.RemoveAll(old => IsDestroyed(old) || added.Any(control => control.Id == old.Id));
        _roomControls.AddRange(added);
    }

    /// <summary>Runs one step. It is skipped, with an error, if its control stays missing for three seconds.</summary>
    public void SelectData(ICutSceneTutorial data, Action callback)
    {
        Active = true;
        _search?.Stop();
        _view.SetData(data, () =>
        {
            _search?.Stop();
            Reset();
            callback();
        });
        if (!string.IsNullOrEmpty(data.ControlId))
        {
            _search = _view.Object.Loop.Start(KeepFramed(data), _view.Object);
        }
    }

    /// <summary>Whether the step darkens the screen around its control.</summary>
    public bool Darkens(ICutSceneTutorial data) => Find(data) is not { ActsOnPress: true };

    /// <summary>Keeps clicks from the windows before the first step and between two steps, where they could remove the next control.</summary>
    public void HoldInput()
    {
        if (!Active)
        {
            _view.HoldInput();
        }
    }

    /// <summary>Must follow the last step and <see cref="HoldInput"/>.</summary>
    public void ReleaseInput()
    {
        if (!Active)
        {
            _view.Object.SetActive(false);
        }
    }

    /// <summary>Ends the running step, if any, without the control's action.</summary>
    public void Skip()
    {
        if (Active)
        {
            _view.MissClick();
        }
    }

    public void Dispose()
    {
        Reset();
        _view.Object.Destroy();
    }

    private static void Reset()
    {
        Active = false;
        AsksToWalk = false;
    }

    private static bool IsDestroyed(IControlId control) => control.Target is { Object.IsDestroyed: true };

    // Searches in every frame: the control's window may still be opening, and a list may replace the item that holds it.
    private IEnumerator<Wait?> KeepFramed(ICutSceneTutorial data)
    {
        while (true)
        {
            if (Find(data) is { } control)
            {
                _view.SetControl(control);
                AsksToWalk = control.ActsOnPress;
            }
            else
            {
                _view.SetDelay();
            }

            yield return Wait.NextFrame;
        }
    }

    private IControlId? Find(ICutSceneTutorial data)
    {
        var contextId = int.TryParse(data.ContextId, out var number) ? number : 0;
        return WindowControls().Concat(_roomControls)
            .FirstOrDefault(one => one.Id == data.ControlId && !IsDestroyed(one) && one.GetEnabled(contextId));
    }

    private IEnumerable<IControlId> WindowControls() =>
        _gui.LoadedWindows.Reverse().SelectMany(window => window.View?.Object.GetAllInChildren<IControlId>() ?? []);
}
