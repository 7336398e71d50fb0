namespace Systems.Common;

/// <summary>An object's subscriptions and owned resources, disposed together. The list can be reused afterwards.</summary>
public sealed class DisposableList : List<IDisposable>, IDisposable
{
    public void Dispose()
    {
        ForEach(one => one.Dispose());
        Clear();
    }
}
