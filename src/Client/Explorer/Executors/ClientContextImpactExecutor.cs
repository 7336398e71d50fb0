using Client.Scenes;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic;
using TurnBasedLogic.Contracts;

namespace Client.Explorer;

/// <summary>Like <see cref="ClientImpactExecutor{T}"/>, but two frames later, when the members that the frame added are on the field.</summary>
public abstract class ClientContextImpactExecutor<T, TContext>(ILogicAPI api, GameLoop loop) : IBaseImpactExecutor<T, TContext>
    where TContext : class
{
    public int TemplateId => (int)Id;

    public abstract ImpactType Id { get; }

    // A reload can end the stage during the wait.
    public virtual void Execute(T data, TContext? context) => api.BatchAction(() => loop.Start(Run(data, context), LogicController.I.Object));

    protected abstract void OnExecuted(T data, TContext? context);

    private IEnumerator<Wait?> Run(T data, TContext? context)
    {
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        OnExecuted(data, context);
    }
}
