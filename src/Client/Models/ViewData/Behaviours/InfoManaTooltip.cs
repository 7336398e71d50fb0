using Client.Framework.Widgets;

namespace Client.Models;

/// <summary>A tooltip whose content is entirely in its template.</summary>
public sealed class InfoManaTooltip : BaseTooltip<InfoManaTooltip.Data>
{
    protected override void Init(Data data)
    {
    }

    public sealed record Data;
}
