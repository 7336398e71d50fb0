/*
 * Switches between a lock and a building when the player's level reaches the unlock level. Init
 * reads the building's record, fills the texts and subscribes Show to the level, so a level-up
 * updates the place while it is on screen. OnCreated links the button to the explanation of the
 * lock.
 */
using Base;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>A place in the hall that opens at a player level. Until then it shows a lock, whose click explains it.</summary>
public sealed class BuildingWidget : BaseWidget
{
    private readonly int _buildingId = 0;
    private readonly Button? _button = null;
    private readonly SceneObject? _buildingObject = null;
    private readonly SceneObject? _buildingObjectLock = null;
    private readonly SceneObject? _nameObject = null;
    private readonly LogicTextComponent? _lockText = null;
    private readonly LogicTextComponent? _titleText = null;

    protected override void Init()
    {
        var building = Handler.GetBuilding(_buildingId);
        _lockText?.SetArgs(building.UnlockLevel);
        _titleText?.SetArgs(building.Title);
        // Hide suppresses the lock only if there is a building object; without one the lock still
        // shows. With unlock level 5, a hiding building shows nothing at level 4 and the building
        // at level 5.
        var hidesLock = building.Hide && _buildingObject != null;
        Disposables.Add(Handler.Player.Level.Subscribe(level => Show(level >= building.UnlockLevel, hidesLock)));
    }

    protected override void OnCreated() => _button?.Click.Add(() => Model.ShowLock(_buildingId));

    private void Show(bool isOpen, bool hidesLock)
    {
        if (_button != null)
        {
            _button.Object.SetActive(!isOpen && !hidesLock);
            _buildingObjectLock?.SetActive(!isOpen && !hidesLock);
        }

        if (_buildingObject != null)
        {
            _buildingObject.SetActive(isOpen);
            _nameObject?.SetActive(isOpen);
        }
    }
}
