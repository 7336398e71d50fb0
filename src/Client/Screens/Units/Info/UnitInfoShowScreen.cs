using Client.Framework.Windows;
using Engine.Canvas;

namespace Client.Screens.Units;

public sealed class UnitInfoShowModel : UnitWindowModel<UnitInfoShowModel>;

/// <summary>A traveller and the familiar on a stage.</summary>
public sealed class UnitInfoShowScreen : BaseWindow<UnitInfoShowModel>
{
    // The greeting stays above the familiar and below the valance.
    private const float LowestVoice = 320;
    private const float HighestVoice = 540;

    private readonly UnitItemView _unit = null!;
    private readonly LivingFigure _traveller = null!;

    /// <summary>Carries the greeting, and is raised to the height of the traveller's head.</summary>
    private readonly RectTransform _voice = null!;

    protected override void OnIniting(UnitInfoShowModel model)
    {
        _unit.SetStatic(model.Id);
        _voice.AnchoredPosition = _voice.AnchoredPosition with { Y = Math.Clamp(_traveller.HeadHeight, LowestVoice, HighestVoice) };
    }
}
