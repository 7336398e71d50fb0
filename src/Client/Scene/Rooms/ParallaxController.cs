using Engine.Graphics;
using Engine.Objects;
using static Client.Scenes.RoomData;

namespace Client.Scenes;

/// <summary>A layer of a room that moves at its own rate as the view travels.</summary>
public interface IParallax
{
    /// <summary>Places the layer for a view whose left edge is <paramref name="value"/> from the room's left end.</summary>
    void Reset(float value);

    /// <summary>Remembers where the layer's objects are now. Returns null for a layer without objects or of an unknown type.</summary>
    static IParallax? Create(ParallaxData layer) => layer switch
    {
        { ParallaxObjects.Count: 0 } => null,
        { ParallaxType: ParallaxTypeEnum.Texture } =>
            new TextureParallaxController(layer.Speed, layer.ParallaxObjects.Select(target => target.Get<SpriteRenderer>()).OfType<SpriteRenderer>()),
        { ParallaxType: ParallaxTypeEnum.GameObject } =>
            new ObjectParallaxController(layer.Speed, layer.ParallaxObjects.Select(target => target.Transform)),
        _ => null,
    };
}

public abstract class ParallaxController<T>(float speed, IEnumerable<T> targets, Func<T, float> baseValueOf) : IParallax
{
    private readonly List<(T Target, float BaseValue)> _targets = [.. targets.Select(target => (target, baseValueOf(target)))];

    public void Reset(float value)
    {
        foreach (var (target, baseValue) in _targets)
        {
            Apply(target, baseValue, value * speed);
        }
    }

    protected abstract void Apply(T target, float baseValue, float shift);
}

/// <summary>Scrolls the pictures inside their sprites; its speed is in picture widths per unit.</summary>
public sealed class TextureParallaxController(float speed, IEnumerable<SpriteRenderer> targets)
    : ParallaxController<SpriteRenderer>(speed, targets, sprite => sprite.TextureOffset)
{
    protected override void Apply(SpriteRenderer target, float baseValue, float shift) => target.TextureOffset = baseValue + shift;
}

/// <summary>Moves the objects themselves.</summary>
public sealed class ObjectParallaxController(float speed, IEnumerable<Transform> targets)
    : ParallaxController<Transform>(speed, targets, transform => transform.Position.X)
{
    protected override void Apply(Transform target, float baseValue, float shift) => target.Position = target.Position with { X = baseValue - shift };
}
