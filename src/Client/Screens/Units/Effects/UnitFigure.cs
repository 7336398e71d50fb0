using Engine.Animation;
using Engine.Canvas;
using Engine.Objects;
using Engine.Text;
using RiziVuder.Logic.Static;

namespace Client.Screens.Units;

/// <summary>Shows a traveller alive: the figure, the familiar and the traveller's own ground colour. A template may leave out any of them.</summary>
public sealed class UnitFigure : Component
{
    private readonly LivingFigure? _traveller = null;
    private readonly LivingFigure? _familiar = null;
    private readonly LivingFigure? _smallFamiliar = null;
    private readonly List<Image> _grounds = [];

    /// <summary>Plays when another traveller takes the place.</summary>
    private readonly ClipPlayer? _motion = null;
    private readonly string _clip = "hop";

    /// <summary>Gets the traveller who was shown before, to play the exit.</summary>
    private readonly UnitFigure? _previous = null;

    private (IUnit Unit, bool IsAway)? _shown;

    /// <param name="isAway">The traveller has not joined yet: a silhouette without a familiar.</param>
    public void SetUnit(IUnit unit, bool isAway = false)
    {
        if (IsLive && _shown is { } shown && shown.Unit != unit)
        {
            _previous?.SetUnit(shown.Unit, shown.IsAway);
        }

        _shown = (unit, isAway);
        _traveller?.Show(unit.OrvanId!, isAway);
        ShowFamiliar(_familiar, "_familiar");
        ShowFamiliar(_smallFamiliar, "_familiar_small");
        if (ColorNames.TryRead("ground_" + (isAway ? "away" : unit.OrvanId), out var ground) || ColorNames.TryRead("rim", out ground))
        {
            _grounds.ForEach(image => image.Color = ground);
        }

        _motion?.Play(_clip);

        void ShowFamiliar(LivingFigure? figure, string ending)
        {
            var isShown = unit.HasFamiliar && !isAway;
            figure?.Object.SetActive(isShown);
            if (isShown)
            {
                figure?.Show(unit.OrvanId + ending);
            }
        }
    }

    public void Cheer()
    {
        _traveller?.Cheer();
        _familiar?.Cheer();
    }
}
