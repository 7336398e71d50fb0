namespace Systems.Contracts;

/// <summary>Marks the components that receive services when their view is built.</summary>
public interface IInjecteble;
