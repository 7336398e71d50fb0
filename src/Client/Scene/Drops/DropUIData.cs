using Engine.Canvas;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>The widgets of a pick-up; filled by its template.</summary>
public sealed class DropUIData : Component
{
    public CanvasGroup Container { get; init; } = null!;

    public TextLabel CountText { get; init; } = null!;

    public Image Back { get; init; } = null!;

    public Image View { get; init; } = null!;

    public Button CollectBtn { get; init; } = null!;
}
