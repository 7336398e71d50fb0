using RiziVuder.Data;
using RiziVuder.Logic;
using TurnBasedLogic.Contracts;

namespace Client.Explorer;

/// <summary>Defers an impact's visual work to the result frame being built; outside a batched command it runs immediately.</summary>
public abstract class ClientImpactExecutor<T>(ILogicAPI api) : IBaseImpactExecutor<T, IImpactContext>
{
    public int TemplateId => (int)Id;

    public abstract ImpactType Id { get; }

    public virtual void Execute(T data, IImpactContext? context) => api.BatchAction(() => OnExecuted(data));

    protected abstract void OnExecuted(T data);
}
