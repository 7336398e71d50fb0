using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;
using Client.Scenes;
using Engine.Canvas;

namespace Client.Screens.Explorer;

/// <summary>Lists what the team can do with an interactive object.</summary>
public sealed class ActivationsScreen : BaseWindow<ActivationsModel>
{
    private readonly InteractiveStaticView _view = new();
    private readonly Image _sign = null!;
    private readonly SimpleContainerHandler _itemsContainer = null!;
    private ViewDataHandler _handler = null!;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    protected override void OnIniting(ActivationsModel model)
    {
        var interactive = _handler.GetInteractiveObject(model.InteractiveObjectId);
        _view.SetData(interactive);
        _sign.Picture = _handler.GetIcon(InteractionController.IconOf(interactive) ?? "default_ui_image", ResourceType.Default);
        _itemsContainer.SetData(model.Activations, (key, item) =>
        {
            var row = model.GetItem(key);
            item.GetItemComponent<ActivationItemView>().SetData(row, interactive.Activations[row.Index], Close);
        });
    }
}
