using RiziVuder.Client.Internal.State;
using RiziVuder.Client.Internal.Static;
using RiziVuder.Data;
using TurnBasedLogic.Contracts;
using TurnBasedLogic.Core;

namespace RiziVuder.Logic;

/// <summary>Where the client gets its logic from: first the real context, then a sandbox that follows its state.</summary>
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

    /// <summary>The sandbox holds no state until its owner hands it one.</summary>
    public static IEmulateLogicFacade CreateEmulate(LogicInitData data, IServerAPI? api = null)
    {
        var context = new EmulateContext(data, api);
        if (data.IsInitStatic)
        {
            context.InitStatic();
        }

        return context;
    }

    /// <summary>The saved text of a player who has never played.</summary>
    public static string CreateDefaultState(ILogicSerializator serializator) => serializator.Serialize(new Internal_StateData());

    public static string CreateDefaultStatic(ILogicSerializator serializator) => serializator.Serialize(new S_Internal_StaticData());

    /// <summary>For whoever needs the design data before there is a context.</summary>
    public static IStaticData GetStaticData(IStaticInitializator init, bool isVariants = false)
    {
        var data = new Internal_StaticData();
        init.Fill(data, isVariants);
        return data;
    }
}
