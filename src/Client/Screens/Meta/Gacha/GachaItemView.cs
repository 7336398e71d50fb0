/*
 * Fills the view of one gacha from the gacha model: static texts, a visual state named by the
 * gacha type, the remaining time and the prize list. GachaScreen uses it for the wheel slots, the
 * selected gacha and the tooltip, which is why the parts may be missing. The id is observable.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Client.Story;
using RiziVuder.Logic.Static;

namespace Client.Screens.Meta;

/// <summary>One gacha: its texts and picture, the time until it closes and the list of its prizes. Every part is optional.</summary>
public sealed class GachaItemView : BaseElement, IContext
{
    private readonly GachaStaticView _static = new();
    private readonly StateTransitionContainer? _state = null;
    private readonly SimpleContainerHandler? _container = null;
    private readonly TimeComponent? _time = null;
    private readonly ObservableValue<int> _id = new(0);
    private IGachaModel _gachaModel = null!;

    public IObservableValue<int> Id => _id;

    /// <summary>
    /// Comes from the static view, so it belongs to the gacha of the last SetData call.
    /// </summary>
    public IGacha StaticData => _static.StaticData;

    [Inject]
    public void Init(IGachaModel gachaModel) => _gachaModel = gachaModel;

    public void SetData(int gachaId)
    {
        _id.Value = gachaId;
        var gacha = _gachaModel.Get(gachaId);
        _static.SetData(gacha.Static);
        _state?.SetState(gacha.Static.GachaType);
        _time?.SetDuration(gacha.EndSeconds);
        // Sorted into a list because the container's callback fetches each prize by its index.
        var prizes = gacha.Static.Items.Values.OrderBy(prize => prize.Number).ToList();
        _container?.SetArrayData(prizes, (index, item) => item.GetItemComponent<GachaDropItemView>().SetData(prizes[index]));
    }
}
