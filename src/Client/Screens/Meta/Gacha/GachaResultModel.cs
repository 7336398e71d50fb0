using Base;
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.State;

namespace Client.Screens.Meta;

/// <summary>The phase of the gacha result window. The names are visual states.</summary>
public enum GachaResultProcess
{
    Animation = 0,

    /// <summary>Nothing is left to announce: the player can leave or draw again.</summary>
    Items = 1,

    /// <summary>The draw has brought new units, which are about to be announced.</summary>
    SelectedItems = 2,
}

public interface IGachaResultModel : IWindowViewModel
{
    ObservableValue<GuiProgressData<GachaResultProcess>?> Data { get; }

    /// <summary>Every gain of the draw, not merged.</summary>
    IReadOnlyList<DropEntry> Drop { get; }

    /// <summary>The new unit that is being announced, or 0.</summary>
    ObservableValue<int> Select { get; }

    /// <summary>The gacha that was drawn from.</summary>
    int Id { get; }

    /// <summary>The units that the draw gave their first star.</summary>
    IReadOnlyList<int> UpdateUnits { get; }

    void StartDrop(int gachaId, GachaCountType count);
}

/// <summary>The window model of what a draw has brought. <see cref="GachaResultScenario"/> drives it.</summary>
public sealed class GachaResultModel : BaseWindowModel<GachaResultModel>, IGachaResultModel
{
    private DropCalculator _calculator = null!;
    private IClientLogicContext _context = null!;
    private ITransactionService _transaction = null!;

    public ObservableValue<GuiProgressData<GachaResultProcess>?> Data { get; } = new(null);

    public IReadOnlyList<DropEntry> Drop { get; private set; } = [];

    public ObservableValue<int> Select { get; } = new(0);

    public int Id { get; private set; }

    public IReadOnlyList<int> UpdateUnits { get; private set; } = [];

    public static IEnumerable<int> OwnedUnits(IStateData state) => state.UnitsState.Units.Where(unit => unit.Stars.Value > 0).Select(unit => unit.Id);

    [Inject]
    public void Init(DropCalculator calculator, IClientLogicContext context, ITransactionService transaction)
    {
        _calculator = calculator;
        _context = context;
        _transaction = transaction;
    }

    /// <param name="old">The units that the player owned before the draw.</param>
    public void SetData(int gachaId, IReadOnlyList<int> old)
    {
        Id = gachaId;
        // Copied: the shop can cover this window and take a new baseline before it comes back.
        Drop = [.. _calculator.AllDrop];
        UpdateUnits = [.. OwnedUnits(_context.State).Except(old)];
        Select.Value = 0;
    }

    public void StartDrop(int gachaId, GachaCountType count) => _transaction.Execute(new GachaResultScenario(gachaId, count));
}
