/*
 * Presents the outcome that GachaResultScenario has put into the model. Initialising lays out the
 * gains, one in its own view or several in a container, sets the visual states and offers a draw
 * of the same size. Afterwards the window follows two observables: Data switches the phase, and
 * Select lights up the shards of the unit being announced.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using Client.Framework.Windows.States;
using Client.Models;
using RiziVuder.Data;

namespace Client.Screens.Meta;

/// <summary>Shows each gain of a draw on a lantern, lets a new traveller's lanterns shine, and offers the same draw again.</summary>
public sealed class GachaResultScreen : BaseWindow<IGachaResultModel>
{
    private readonly StaticContainerHandler _containerItems = null!;
    private readonly ItemView _drop = null!;
    private readonly GachaProgressView _gachaItem = null!;
    private readonly StateTransitionContainer _state = null!;
    /// <summary>
    /// A list of pairs rather than a dictionary, because one draw can bring shards of the same unit
    /// several times.
    /// </summary>
    private readonly List<(int UnitId, StateTransitionContainer Look)> _shardItems = [];
    private IGachaModel _gachaModel = null!;
    private IGachaResultModel _model = null!;

    [Inject]
    public void Init(IGachaModel gachaModel) => _gachaModel = gachaModel;

    /// <param name="number">The index of the gain in the draw.</param>
    public void SetDropItem(int number, IInitItemView item)
    {
        var gain = _model.Drop[number];
        item.ShowDrop(gain);
        // SetState returns the container, so the look can be kept for Select to change later.
        var look = item.GetItemComponent<StateTransitionContainer>().SetState("NoSelect");
        if (gain.Type == DropType.Shard)
        {
            _shardItems.Add((gain.Id, look));
        }
    }

    protected override void OnIniting(IGachaResultModel model)
    {
        // Must be set before the gains are laid out, since SetDropItem reads them from this field.
        _model = model;
        var gacha = _gachaModel.Get(model.Id);
        var isSingle = model.Drop.Count == 1;
        Context.Open?.SetResource(gacha.Static.Resources);
        // Drops the looks of the previous draw, so that Select cannot reach them.
        _shardItems.Clear();
        if (isSingle)
        {
            SetDropItem(0, _drop);
        }
        else
        {
            // The container receives indexes instead of gains, as SetDropItem looks each gain up
            // itself.
            _containerItems.SetData(Enumerable.Range(0, model.Drop.Count), SetDropItem);
        }

        _state.SetState(isSingle ? "Once" : "Multy");
        _state.SetState(gacha.State.Value == GachaState.Prices ? "Prices" : "OnlyExit");
        _state.SetState(gacha.Static.GachaType == GachaType.Items ? "Finds" : "Wishes");
        // The size is derived from the gains: exactly one means a single draw, any other number
        // the draw of ten.
        _gachaItem.SetData(model.Id, model.StartDrop, isSingle ? GachaCountType.One : GachaCountType.Ten);
        // A null phase counts as Items, the phase in which nothing is left to announce.
        Disposable.Add(model.Data.Subscribe(phase => _state.SetState(phase ?? new(GachaResultProcess.Items))));
        Disposable.Add(model.Select.Subscribe(Select));
    }

    private void Select(int unitId)
    {
        foreach (var item in _shardItems.Where(item => item.UnitId == unitId))
        {
            item.Look.SetState("Select");
        }
    }
}
