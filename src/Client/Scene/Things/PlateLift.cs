using Client.Personages;
using CoreGameplay;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>
/// Raises the plate and the bubble of an object, so that they cover no face, health bar or other plate. They sink again only while the
/// team walks: a plate must not leave the pointer because another one is gone.
/// </summary>
public sealed class PlateLift : Component
{
    /// <summary>From the top of a figure to the middle of a plate that clears its health bar.</summary>
    private const float HeightAboveFigure = 112;

    /// <summary>Half the width of a figure with its bar, plus the icon that sticks out of the plate.</summary>
    private const float FigureSideClearance = 150;

    /// <summary>The distance over which the plate rises as an obstacle comes near.</summary>
    private const float RampWidth = 140;

    /// <summary>The height of a plate with its icon, and a gap.</summary>
    private const float PlateSpacing = 80;

    private const float PlateSideClearance = 40;

    /// <summary>In units a second.</summary>
    private const float SinkSpeed = 300;

    private readonly RectTransform _plate = null!;

    /// <summary>The objects that are moved; they rest at the same height.</summary>
    private readonly List<Transform> _holders = [];

    private float _restY;

    /// <summary>How far above its own height the plate has stayed.</summary>
    private float _keptHeight;

    /// <summary>The room's other plates that this one stays above.</summary>
    private List<PlateLift> LowerPlates => field ??= Object.Parent!.GetAllInChildren<PlateLift>()
        .FindAll(other => (other._restY, other.Object.SiblingIndex).CompareTo((_restY, Object.SiblingIndex)) < 0);

    private bool IsSeen => _holders.Exists(holder => holder.Object.GetInChildren<CanvasGroup>() is { Alpha: > 0 });

    private float Opacity => _plate.Object.IsActiveInHierarchy ? _plate.Object.Get<CanvasGroup>()!.Alpha : 0;

    protected override void OnCreated() => _restY = _holders[0].Position.Y;

    protected override void OnLateUpdate()
    {
        var y = _restY;
        var team = IIC.Find<IUnitsControl>();
        var units = team?.AllUnits ?? [];
        for (var index = 0; index < units.Count; index++)
        {
            if (units[index].Object.IsActiveInHierarchy && units[index].GetModule<IViewModule>() is { } figure)
            {
                y = Math.Max(y, HeightOver(figure.WorldContainerPosition.X, FigureSideClearance, figure.Bounds.Max.Y + HeightAboveFigure));
            }
        }

        foreach (var other in LowerPlates)
        {
            var place = other._plate.Position;
            var height = HeightOver(place.X, (other._plate.Width / 2) + PlateSideClearance, place.Y + PlateSpacing);
            y = Math.Max(y, float.Lerp(_restY, height, Easing.Smooth(other.Opacity)));
        }

        _keptHeight = !IsSeen ? 0
            : team is { IsWalking: false } ? Math.Max(0, _holders[0].Position.Y - y)
            : Math.Max(0, _keptHeight - (SinkSpeed * Object.Loop.Time.Delta));
        foreach (var holder in _holders)
        {
            holder.Position = holder.Position with { Y = y + _keptHeight };
        }
    }

    /// <summary>Returns <paramref name="clearY"/> while the plate is over the obstacle, and eases to the rest height beside it.</summary>
    private float HeightOver(float x, float halfWidth, float clearY)
    {
        var gap = Math.Abs(_plate.Position.X - x) - (_plate.Width / 2) - halfWidth;
        return float.Lerp(clearY, _restY, Easing.Smooth(gap / RampWidth));
    }
}
