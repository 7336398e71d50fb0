/*
 * Derives both displays from the last team each time that team changes. Init subscribes and then
 * draws once, and UpdateParams recomputes everything from the team's unit ids.
 */
using Base;
using Client.Framework.Widgets;
using RiziVuder.Data;

namespace Client.Screens.Explorer;

/// <summary>Shows the stamina that the placed units bring together, and their buffs.</summary>
public sealed class ExplorerParamWidget : BaseWidget
{
    private readonly LogicTextComponent _stamina = null!;
    private readonly SimpleContainerHandler? _buffs = null;

    public void UpdateParams()
    {
        var team = Handler.Units.LastTeam.Keys.ToList();
        // Fractions are cut once, after the sum: 10.6 and 10.6 give 21, not 20.
        _stamina.SetArgs((int)team.Sum(id => (double)Handler.Calculator.CalculateParam(id, ParamType.UnitStamina)));
        // A team id must exist among the units, or First throws. A buff held by two units is
        // listed once.
        var buffIds = team
            .SelectMany(id => Handler.Units.Units.First(unit => unit.Id == id).Buffs)
            .Where(buff => buff.Value > 0)
            .Select(buff => buff.Key)
            .Distinct();
        _buffs?.SetData(buffIds, (id, item) => item.GetItemComponent<BuffItemView>().SetData(id, null));
    }

    protected override void Init()
    {
        Disposables.Add(Handler.Units.LastTeam.Changes.Subscribe(_ => UpdateParams()));
        UpdateParams();
    }
}
