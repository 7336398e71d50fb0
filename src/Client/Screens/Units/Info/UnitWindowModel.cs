using Client.Framework.App;
using Client.Framework.Windows;
using RiziVuder.Logic;
using RiziVuder.Logic.State;

namespace Client.Screens.Units;

/// <summary>The base of the window models that show one unit.</summary>
public abstract class UnitWindowModel<TModel> : BaseWindowModel<TModel>
    where TModel : UnitWindowModel<TModel>
{
    private IClientLogicContext _logic = null!;

    public int Id { get; set; }

    protected ICommands Commands => _logic.Commands;

    /// <summary>The unit's record; only for windows that are opened for a unit of the roster.</summary>
    protected IUnitDataClient Unit => _logic.State.UnitsState.Units.First(unit => unit.Id == Id);

    public virtual void SetData(int id) => Id = id;

    protected void RaiseLevel(int count)
    {
        for (var step = 0; step < count; step++)
        {
            Commands.UnitUpgrateLevel(Id);
        }
    }

    [Inject]
    private protected void InitLogic(IClientLogicContext logic) => _logic = logic;
}
