using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using Engine.Loop;
using RiziVuder.Data;

namespace Client.Screens.Meta;

/// <summary>Draws from a gacha, shows the result window and announces the travellers that the draw has brought.</summary>
public sealed class GachaResultScenario(int id, GachaCountType count) : PurchaseScenario
{
    private const double SecondsBeforeNewUnits = 7;
    private const double SecondsWithoutNewUnits = 12;

    private IGuiService _gui = null!;
    private IGachaModel _gachas = null!;

    [Inject]
    public void Init(IGuiService gui, IGachaModel gachas)
    {
        _gui = gui;
        _gachas = gachas;
    }

    protected override IEnumerator<Wait?> Run()
    {
        // The gacha may have closed while the player was asked whether to pay.
        _gachas.RefreshPrice(id);
        if (_gachas.Get(id).State.Value == GachaState.Disable)
        {
            yield break;
        }

        Drop.Refresh();
        var old = GachaResultModel.OwnedUnits(Context.State).ToList();
        Context.Commands.Drop(id, count);
        _gachas.RefreshPrice(id);

        var window = _gui.GetData<GachaResultModel>();
        var result = window.Model;
        result.SetData(id, old);
        // Read once: the next draw reuses the model while this scenario still waits.
        var newUnits = result.UpdateUnits;
        result.Data.Value = new(newUnits.Count > 0 ? GachaResultProcess.SelectedItems : GachaResultProcess.Items);
        yield return Wait.For(window.ShowAsync());
        yield return Wait.Seconds(newUnits.Count > 0 ? SecondsBeforeNewUnits : SecondsWithoutNewUnits);
        foreach (var unitId in newUnits)
        {
            result.Select.Value = unitId;
            yield return Wait.NextFrame;
            yield return ShowNewUnitScenario.Announce(_gui, unitId);
        }

        if (newUnits.Count > 0)
        {
            result.Data.Value = new(GachaResultProcess.Items);
        }
    }
}
