using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Explorer;

/// <summary>How an interactive object appears in the scene, and which of its activations pass their condition.</summary>
public readonly record struct InteractiveState(InteractiveType Type, IReadOnlyList<IExplorerActivation> AvailableActivations);
