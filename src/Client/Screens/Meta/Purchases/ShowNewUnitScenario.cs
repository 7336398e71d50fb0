using Client.Framework.App;
using Client.Framework.Windows;
using Engine.Loop;
using RiziVuder.Logic;
using RiziVuder.Logic.State;
using Systems.Transitions;

namespace Client.Screens.Meta;

/// <summary>Announces, one dialog after the other, the one-star units that are not in <paramref name="old"/>.</summary>
public sealed class ShowNewUnitScenario(IReadOnlyList<int> old) : BaseYieldScenario
{
    private IGuiService _gui = null!;
    private IClientLogicContext _context = null!;

    /// <summary>Returns a scenario for the units that join after this call.</summary>
    public static ShowNewUnitScenario FromNow(IStateData state) => new([.. OneStarUnits(state)]);

    /// <summary>Shows the dialog of one new unit and returns a wait for its closing.</summary>
    public static Wait Announce(IGuiService gui, int unitId)
    {
        var dialog = gui.GetData<NewUnitDialogModel>();
        dialog.Model.SetData(unitId);
        return Wait.For(gui.WaitWindowClose(dialog));
    }

    [Inject]
    public void Init(IGuiService gui, IClientLogicContext context)
    {
        _gui = gui;
        _context = context;
    }

    protected override IEnumerator<Wait?> Run()
    {
        foreach (var unitId in OneStarUnits(_context.State).Except(old).ToList())
        {
            yield return Announce(_gui, unitId);
        }
    }

    private static IEnumerable<int> OneStarUnits(IStateData state) => state.UnitsState.Units.Where(unit => unit.Stars.Value == 1).Select(unit => unit.Id);
}
