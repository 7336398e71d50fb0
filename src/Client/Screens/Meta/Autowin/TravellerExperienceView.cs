using Client.Framework.Widgets;
using Client.Models;

namespace Client.Screens.Meta;

/// <summary>A traveller's face with the experience of a quick run, or with the level that it brought.</summary>
public sealed class TravellerExperienceView : BaseElement
{
    private readonly UnitStaticView _unit = new();
    private readonly LogicTextComponent _gain = null!;

    public void SetData(TravellerExperience experience)
    {
        _unit.SetData(Handler.UnitStatic.Units[experience.UnitId]);
        _gain.SetLabel(experience.NewLevel == null ? "explore_result_gain" : "quick_level");
        _gain.SetArgs(experience.NewLevel ?? experience.Gain);
    }
}
