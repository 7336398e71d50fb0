using RiziVuder.Client.Internal.State;
using RiziVuder.Client.Internal.Static;
using RiziVuder.Data;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic;

/// <summary>Creates the client's logic: first the real context, then a sandbox that follows its state.</summary>
public static class ClientLogicCreator
{
    public static IClientLogicFacade Create(LogicInitData data, IServerAPI? api = null)
    {
        var context = new InternalContext(data, api);
        if (data.IsInitStatic)
        {
            context.InitStatic();
        }

        if (data.IsInitState)
        {
            context.RefreshState();
        }

        return context;
    }

    /// <summary>The sandbox has no state until its owner provides one.</summary>
    public static IEmulateLogicFacade CreateEmulate(LogicInitData data, IServerAPI? api = null)
    {
        var context = new EmulateContext(data, api);
        if (data.IsInitStatic)
        {
            context.InitStatic();
        }

        return context;
    }

    /// <summary>Returns the saved state of a new player.</summary>
    public static string CreateDefaultState(ILogicSerializator serializator) => serializator.Serialize(new Internal_StateData());

    public static string CreateDefaultStatic(ILogicSerializator serializator) => serializator.Serialize(new S_Internal_StaticData());

    /// <summary>Loads the design data for callers that need it before a context exists.</summary>
    public static IStaticData GetStaticData(IStaticInitializator init, bool isVariants = false)
    {
        var data = new Internal_StaticData();
        init.Fill(data, isVariants);
        return data;
    }
}
