/*
 * Shows one of three kinds of lock notice, chosen by the model's type. While the window
 * initialises, the matching branch fills only the texts and icon of its own kind, and the state
 * container is then switched by the same type. Widgets of the other kinds are left untouched, so
 * the state must match the branch that ran.
 */
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;
using Engine.Canvas;

namespace Client.Screens.Meta;

/// <summary>The view that explains a locked world, a locked building or a warning.</summary>
public sealed class LockedElementDialog : BaseWindow<LockedElementModel>
{
    private readonly Image _icon = null!;
    private readonly ResourceType _iconType = ResourceType.Default;
    private readonly LogicTextComponent _title = null!;
    private readonly LogicTextComponent _description = null!;
    private readonly LogicTextComponent _level = null!;
    private readonly LogicTextComponent _titleLock = null!;
    private readonly LogicTextComponent _descriptionLock = null!;
    private readonly StateTransitionContainer _state = null!;
    private ViewDataHandler _handler = null!;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    protected override void OnIniting(LockedElementModel model)
    {
        switch (model.Type)
        {
            case LockedElementModel.LockedType.World:
                var world = _handler.GetWorld(model.WorldId);
                _title.SetArgs(world?.Title);
                // An unknown world gives no picture and an empty title argument instead of
                // failing; the building branch has no such fallback and needs a known id.
                _icon.Picture = world == null ? null : _handler.GetIcon(world.OrvanId, _iconType);
                break;
            case LockedElementModel.LockedType.Building:
                var building = _handler.GetBuilding(model.BuildingId);
                _title.SetArgs(building.Title);
                // The same unlock level feeds both the description and the separate level text.
                _description.SetArgs(building.UnlockLevel);
                _level.SetArgs(building.UnlockLevel);
                break;
            default:
                _titleLock.SetLabel(model.LockedTitleLabel);
                _descriptionLock.SetLabel(model.LockedLabel);
                break;
        }

        _state.SetState(model.Type);
    }
}
