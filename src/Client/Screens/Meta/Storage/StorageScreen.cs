/*
 * Fills a container with one row per key of the static inventory table, so items that the player
 * has none of are listed too. The model arrives in OnIniting, which GoToLobby relies on.
 */
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Models;
using Engine.Canvas;

namespace Client.Screens.Meta;

/// <summary>Lists every inventory item with the player's count.</summary>
public sealed class StorageScreen : BaseWindow<StorageModel>
{
    private readonly SimpleContainerHandler _container = null!;
    private readonly Button _closeButton = null!;
    private ViewDataHandler _handler = null!;
    private StorageModel _model = null!;

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    public void GoToLobby()
    {
        // The model starts the lobby transaction without waiting for it, so the window closes at
        // once.
        _model.GoToLobby();
        Close();
    }

    protected override void OnCreated() => _closeButton.Click.Add(Close);

    protected override void OnIniting(StorageModel model)
    {
        _model = model;
        _container.SetData(_handler.Inventory.StaticStatic.Inventories.Keys, (id, item) => item.GetItemComponent<OldInventoryItemView>().Init(id));
    }
}
