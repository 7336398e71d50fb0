using Base;

namespace Client.Story;

/// <summary>A list item that tells which object it currently shows, such as a unit or a chest.</summary>
public interface IContext
{
    IObservableValue<int> Id { get; }
}
