using Client.Framework.Widgets;
using Client.Models;
using RiziVuder.Logic.Static;

namespace Client.Screens.Meta;

/// <summary>The content of a tooltip that describes a world and a class of units.</summary>
public sealed class WorldTooltip : BaseTooltip<WorldTooltip.Data>
{
    private readonly WorldStaticView _world = new();
    private readonly UnitClassStaticView _unitClass = new();

    protected override void Init(Data data)
    {
        _world.SetData(data.World);
        _unitClass.SetData(data.UnitClass);
    }

    public sealed record Data(IWorld World, IUnitClass UnitClass);
}
