using Base;
using Client.Scenes;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;

namespace Client.Personages;

/// <summary>A unit's health outside battles.</summary>
public class ExplorerHealthModule(IObservableValue<float> health, IFormula? maxHealthFormula, ModuleContainer container) : HealthModule(health, container)
{
    /// <summary>Calculated at every read, so that it follows level changes.</summary>
    public override int MaxHealth => (int)IIC.Get<IFormulaLogic>().Calculate(maxHealthFormula, modules.Require<IParametersModule>().Id);

    protected override void GettingHit() => modules.Get<IExplorerModule>()?.GettingHit();
}
