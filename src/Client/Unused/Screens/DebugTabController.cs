/*
 * Ties each toggle to a scene object that is shown while the toggle is on. The pairs are
 * independent: selecting one page does not hide another here, so exclusive pages need toggles that
 * switch each other off.
 */
using Engine.Canvas;
using Engine.Objects;

namespace Client.Models;

/// <summary>Switches the pages of a developer panel with toggles.</summary>
public sealed class DebugTabController : Component
{
    private readonly List<TabAction> _actions = [];

    public enum TabActionType { SetActive = 0 }

    protected override void OnStarted()
    {
        foreach (var action in _actions)
        {
            action.Toggle.Changed.Add(action.Select);
            // Applies the initial state, since Changed reports only later switches.
            action.Select(action.Toggle.IsOn);
        }
    }

    public sealed class TabAction
    {
        public TabActionType Type { get; set; }

        public SceneObject Obj { get; set; } = null!;

        public Toggle Toggle { get; set; } = null!;

        public void Select(bool isSelected)
        {
            if (Type == TabActionType.SetActive)
            {
                Obj.SetActive(isSelected);
            }
        }
    }
}
