using Client.Scenes;

namespace Client.Personages;

/// <summary>A placeholder unit that can be placed, sorted, marked and tapped, and does nothing else.</summary>
public sealed class UnitDummyLogic : AbstractUnit
{
    public override void Initialize(object data, int mode)
    {
        modules.Register<Data>(UnitData);
        modules.Register<IViewModule>(new UnitDummyViewModule(modules));
        modules.Register<ISelectionModule>(new SelectionModule(modules));
    }

    public override void ChangeState(PersonageState newState, object? data)
    {
    }
}
