namespace Systems.Common;

/// <summary>What an object has subscribed to or owns, released all at once. It can be filled again.</summary>
public sealed class DisposableList : List<IDisposable>, IDisposable
{
    public void Dispose()
    {
        ForEach(one => one.Dispose());
        Clear();
    }
}
