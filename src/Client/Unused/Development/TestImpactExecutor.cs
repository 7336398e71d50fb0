using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Explorer;

/// <summary>A development check that an impact executor can be registered and unregistered.</summary>
public sealed class TestImpactExecutor
{
    public TestImpactExecutor(IExplorerAPI api)
    {
        api.RegisterProvider.RegisterImpact(new ImpactBubbleExecutor());
        api.RegisterProvider.UnregisterImpact(ImpactType.ImpBubble);
    }
}

public sealed class ImpactBubbleExecutor : IImpactExecutor<IImpactBubble>
{
    public ImpactType Id => ImpactType.ImpBubble;

    public void Execute(IImpactBubble data) => EngineLog.Log("Test");
}
