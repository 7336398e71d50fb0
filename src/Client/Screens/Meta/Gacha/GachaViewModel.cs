using Base;
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using RiziVuder.Data;

namespace Client.Screens.Meta;

public interface IGachaViewModel
{
    /// <summary>The selected gacha; 0 if none is available.</summary>
    ObservableValue<int> Id { get; }

    void Drop(int gachaId, GachaCountType count);

    /// <summary>Notifies the subscribers of <see cref="Id"/> even if the gacha is selected already.</summary>
    void SetSelect(int gachaId);
}

/// <summary>The window model of the wishes. It opens on the available gacha with the highest priority.</summary>
public sealed class GachaViewModel : BaseWindowModel<GachaViewModel>, IGachaViewModel
{
    private ITransactionService _transaction = null!;

    public ObservableValue<int> Id { get; } = new(0);

    [Inject]
    public void Init(ViewDataHandler handler, ITransactionService transaction, IGachaModel gachas)
    {
        _transaction = transaction;
        gachas.RefreshAll();
        SetSelect(gachas.AvailableItems.OrderByDescending(id => handler.Calculator.Calculate(gachas.Get(id).Static.DefaultPriority)).FirstOrDefault());
    }

    public void SetSelect(int gachaId) => Id.Publish(gachaId);

    public void Drop(int gachaId, GachaCountType count) => _transaction.Execute(new GachaResultScenario(gachaId, count));
}
