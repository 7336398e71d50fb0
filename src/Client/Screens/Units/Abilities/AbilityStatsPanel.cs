using Client.Framework.Widgets;
using RiziVuder.Logic.Static;

namespace Client.Screens.Units;

/// <summary>Lists the effects of an ability.</summary>
public sealed class AbilityStatsPanel : BaseElement
{
    public void SetData(int unitId, IReadOnlyDictionary<int, IAbilityAction> actions)
    {
    }
}
