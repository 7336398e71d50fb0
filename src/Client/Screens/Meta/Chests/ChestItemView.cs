/*
 * Shows one chest of the chests model and passes clicks on to a callback. SetData binds the view:
 * it stores the number and callback, fills the static parts, creates the chest's content object
 * and follows its state and time. Hack and Open report the stored number, so they need SetData
 * first. They do not change the chest themselves; the view changes its look when the model
 * publishes a new state.
 */
using Base;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Client.Models;
using Client.Story;
using Engine.Objects;
using RiziVuder.Logic.Static;
using Systems.Common;

namespace Client.Screens.Meta;

/// <summary>One held chest on the shop's counter. The template must offer each button only in the states that allow its command.</summary>
public sealed class ChestItemView : BaseElement, IContext
{
    private readonly TimeComponent _currentTime = null!;
    private readonly InventoryStaticView _static = new();
    private readonly SceneObject _container = null!;
    private readonly LogicTextComponent _maxTimeChest = null!;
    private readonly StateTransitionContainer _state = null!;
    private readonly ObservableValue<int> _contextId = new(0);
    private IChestsModel _model = null!;
    private Action<int, bool>? _callback;
    private int _id;

    /// <summary>The chest's item id, not its number.</summary>
    public IObservableValue<int> Id => _contextId;

    [Inject]
    public void Init(IChestsModel model) => _model = model;

    /// <param name="callback">Gets the chest's number, and true to open it or false to start picking its lock.</param>
    public void SetData(int chestId, Action<int, bool>? callback)
    {
        // Ends the subscriptions to the previous chest, which would otherwise still change a view
        // that now shows another.
        DisposableList.Dispose();
        _callback = callback;
        _id = chestId;
        var chest = _model.Get(chestId);
        _contextId.Value = chest.Static.Id;
        _static.SetData(chest.Static);
        _maxTimeChest.SetTimeValue(chest.MaxTime);
        // Created before the subscription below, whose handler uses it. It is null when there is
        // no content object or that has no state container; then only the view's own state
        // changes.
        var look = CreateContent(chest.Static);
        DisposableList.Add(chest.State.Subscribe(state =>
        {
            _state.SetState(state);
            // The content has two looks: Hacked is open, every other state closed.
            look?.SetState(state == ChestState.Hacked ? "Open" : "Close");
        }));
        DisposableList.Add(chest.Time.Subscribe(time => _currentTime.SetFinishTime(time)));
    }

    public void Hack() => Act("chest_unlock", open: false);

    public void Open() => Act("chest_open", open: true);

    private void Act(string sound, bool open)
    {
        Handler.PlaySound(sound);
        _callback?.Invoke(_id, open);
    }

    private StateTransitionContainer? CreateContent(IInventory item)
    {
        // Clears the former chest's content, so that a rebound view does not hold two.
        _container.DestroyChildren();
        if (Handler.GetGameObject(ResourceUtility.BuildId(item.IconOrvanId, ResourceType.Content))?.Create(_container) is not { } content)
        {
            return null;
        }

        ElementsManager.SetInjectGameObject(content);
        return content.Get<StateTransitionContainer>();
    }
}
