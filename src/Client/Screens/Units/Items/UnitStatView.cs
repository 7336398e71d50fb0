using Base;
using Client.Framework.Widgets;
using Client.Models;
using Engine.Objects;
using RiziVuder.Data;

namespace Client.Screens.Units;

/// <summary>One parameter of a unit: its value now and, optionally, at a previewed upgrade.</summary>
public sealed class UnitStatView : BaseElement
{
    /// <summary>The parameters that the upgrade windows and the stats window list.</summary>
    public static readonly IReadOnlyList<string> AllParams = [ParamType.UnitInitiative, ParamType.UnitStrength, ParamType.UnitHpMax, ParamType.UnitStamina];

    private readonly BattleParamStaticView _paramView = new();
    private readonly LogicTextComponent? _currentValue = null;
    private readonly LogicTextComponent? _upgradeValue = null;

    /// <summary>Shows only how much the value changes.</summary>
    private readonly LogicTextComponent? _gain = null;

    /// <summary>Shows the current value in place of a plain label.</summary>
    private readonly CountUp? _counter = null;

    /// <summary>Shown during a preview: one when the value changes, the other when it stays.</summary>
    private readonly SceneObject? _changes = null;
    private readonly SceneObject? _stays = null;

    /// <summary>Fills a container's rows with the parameters and their previews.</summary>
    public static void Fill(StaticContainerHandler rows, IEnumerable<string> paramTypes, int unitId, UpgradeType upgradeType, IUpgradeProgress? progress) =>
        rows.SetData(paramTypes, (paramType, row) => row.GetItemComponent<UnitStatView>().SetData(unitId, paramType, upgradeType, progress));

    public void SetData(int unitId, string paramType) => SetData(unitId, paramType, UpgradeType.None, null);

    public void SetData(int unitId, string paramType, UpgradeType upgradeType, IUpgradeProgress? progress)
    {
        Dispose();
        var current = Calculate(null);
        _paramView.SetData(Handler.GetBattleParam(paramType));
        _currentValue?.SetArgs(current);
        _counter?.SetValue((int)current);
        ShowPreview(null);
        if ((_upgradeValue ?? _gain) != null && progress != null)
        {
            DisposableList.Add(progress.UpgradeValue.Subscribe(value => ShowPreview(value == progress.CurrentValue ? null : Calculate((upgradeType, value)))));
        }

        // The rules truncate a parameter when a battle starts.
        float Calculate((UpgradeType, int)? upgrade) => MathF.Truncate(Handler.Calculator.CalculateParam(unitId, paramType, upgrade));

        void ShowPreview(float? preview)
        {
            _upgradeValue?.SetArgs((object?)preview ?? "");
            _gain?.SetArgs((preview ?? current) - current);
            _changes?.SetActive(preview != null && preview != current);
            _stays?.SetActive(preview == current);
        }
    }
}
