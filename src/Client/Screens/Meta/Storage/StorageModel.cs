using Client.Flow;
using Client.Framework.App;
using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the list of all inventory items. No window leads to it.</summary>
public sealed class StorageModel : BaseWindowModel<StorageModel>
{
    private readonly HashSet<int> _selectedItems = [];
    private ITransactionService _transaction = null!;

    public IReadOnlySet<int> SelectedItems => _selectedItems;

    [Inject]
    public void Init(ITransactionService transaction) => _transaction = transaction;

    public void SelectItem(int itemId, bool isSelected) => _ = isSelected ? _selectedItems.Add(itemId) : _selectedItems.Remove(itemId);

    /// <summary>Does nothing: items are not sold back.</summary>
    public void Sell(int id)
    {
    }

    public void GoToLobby() => _transaction.InitializeAsync(new LobbyInitalizer(needActivateImpact: true));
}
