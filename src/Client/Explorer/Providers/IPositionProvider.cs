using RiziVuder.Data;

namespace Client.Explorer;

public interface IPositionGetter
{
    ExplorerPositionData Position { get; }
}

/// <summary>Holds the one object that knows where the team stands.</summary>
public interface IPositionProvider
{
    void RegisterListener(IPositionGetter getter);

    void UnregisteListener(IPositionGetter getter);
}
