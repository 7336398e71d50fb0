using Client.Explorer;

namespace Client.Screens.Explorer;

/// <summary>The panel of a team unit or the assist unit outside a battle.</summary>
public sealed class ExplorerUnitPanel : BaseUnitPanel
{
    private IExplorerData _data = null!;
    private ExpData? _oldData;

    public void Init(ExpData? old, IExplorerData data)
    {
        _oldData = old;
        _data = data;
    }

    /// <summary>An unknown id leaves the panel as it was.</summary>
    public void SetData(int unitId)
    {
        if (_data.Units.Prepend(_data.Assist.Value).FirstOrDefault(unit => unit?.Id == unitId) is { } found)
        {
            ShowUnit(found.StaticData, _oldData, found.CurrentHp.Value, Handler.Calculator.CalculateParam(unitId, found.StaticData.HpMax));
        }
    }
}
