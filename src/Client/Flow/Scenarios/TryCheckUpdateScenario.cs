/*
 * Remembers the player's level and units when it is created, and when it runs shows what has been
 * added since. It must therefore be created before the gains and run after them;
 * ExplorerInitalizer creates it on entering a stage and hands it to the facade. Levels come first,
 * then units.
 */
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Screens.Meta;
using Engine.Loop;
using RiziVuder.Logic;
using Systems.Transitions;

namespace Client.Flow;

/// <summary>Announces the player levels and the units gained since it was created, one dialog at a time.</summary>
public sealed class TryCheckUpdateScenario : BaseYieldScenario
{
    private readonly IClientLogicContext _context;
    private readonly List<int> _oldUnits;
    private IGuiService _gui = null!;
    private int _oldLevel;

    private TryCheckUpdateScenario(IClientLogicContext context)
    {
        _context = context;
        _oldUnits = GetOwnedUnits();
        _oldLevel = context.State.PlayerState.Level.Value;
    }

    public static TryCheckUpdateScenario Create(IClientLogicContext context) => new(context);

    [Inject]
    public void Init(IGuiService gui) => _gui = gui;

    protected override IEnumerator<Wait?> Run()
    {
        // From level 3 to 5, this announces 4 and then 5. The level is read again after each
        // dialog, so one gained meanwhile is included.
        while (_oldLevel < _context.State.PlayerState.Level.Value)
        {
            yield return NewLevelUserModel.Announce(_gui, ++_oldLevel);
        }

        foreach (var unitId in GetOwnedUnits().Except(_oldUnits))
        {
            var dialog = _gui.GetData<NewUnitDialogModel>();
            dialog.Model.SetData(unitId);
            yield return Wait.For(_gui.WaitWindowClose(dialog));
        }
    }

    /// <summary>
    /// Level 0 means not owned: a unit going from 0 to 1 is announced as new, one going from 1 to 2
    /// isn't.
    /// </summary>
    private List<int> GetOwnedUnits() => [.. _context.State.UnitsState.Units.Where(unit => unit.Level.Value > 0).Select(unit => unit.Id)];
}
