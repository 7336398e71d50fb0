using RiziVuder.Logic.Static;

namespace Client.Explorer;

/// <summary>The effect and the animation that an interactive object plays for an activation.</summary>
public readonly record struct InveractiveViewData(string? EffectId, string? AnimationId)
{
    public InveractiveViewData(IExplorerActivation activation)
        : this(activation.Settings?.FxOrvanId, activation.Settings?.AnumOrvanId)
    {
    }
}
