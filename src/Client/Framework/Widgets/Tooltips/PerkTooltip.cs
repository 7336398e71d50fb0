/*
 * Looks up a perk by its id and fills a tooltip with it.
 */
using Client.Models;

namespace Client.Framework.Widgets;

/// <summary>Explains a perk and shows its charges.</summary>
public sealed class PerkTooltip : BaseTooltip<PerkTooltip.Data>
{
    private readonly PerkStaticView _perk = new();
    private readonly LogicTextComponent _perkCharges = null!;

    protected override void Init(Data data)
    {
        _perk.SetData(Handler.GetPerk(data.PerkId));
        _perkCharges.SetArgs(data.Charges);
        // Switches the parent, so that at 0 charges whatever surrounds the number disappears with
        // it.
        _perkCharges.Object.Parent!.SetActive(data.Charges > 0);
    }

    public sealed record Data(int PerkId, int Charges);
}
