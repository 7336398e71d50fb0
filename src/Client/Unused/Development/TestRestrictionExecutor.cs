/*
 * Registers a checker and at once unregisters it by its Id, so constructing
 * TestRestrictionExecutor is the whole check.
 */
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using TurnBasedLogic.Contracts;

namespace Client.Explorer;

/// <summary>A development check that a condition checker can be registered and unregistered.</summary>
public sealed class TestRestrictionExecutor
{
    public TestRestrictionExecutor(IExplorerAPI api)
    {
        var checker = new ConditionAvailabilityChecker();
        api.RegisterProvider.RegisterCondition(checker);
        // Removal goes by Id, not by instance, so it has to be the Id the checker was registered
        // with.
        api.RegisterProvider.UnregisterCondition(checker.Id);
    }
}

public sealed class ConditionAvailabilityChecker : IConditionChecker<IConditionAvailability>
{
    public ConditionType Id => ConditionType.None;

    public bool Check(IConditionAvailability data, IConditionContext? context) => throw new NotImplementedException();

    /// <summary>
    /// Accepts whatever data it gets, while the overload with a context throws.
    /// </summary>
    public bool Check(IConditionAvailability data) => true;
}
