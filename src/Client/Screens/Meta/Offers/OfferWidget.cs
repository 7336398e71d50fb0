using System.Numerics;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Models;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>
/// A carousel of offers that advances automatically while the pointer is elsewhere. In the lobby it also shows promoted gachas, and a click
/// opens what it shows.
/// </summary>
public sealed class OfferWidget : BaseWidget
{
    // In canvas units around the carousel. Nothing may change between aiming and clicking.
    private const float PointerMargin = 100;

    private readonly Counter[] _counters = [];
    private readonly SwipeDetector? _swipe = null;
    private readonly ButtonsContainer? _buttons = null;
    private readonly GoodProgressView _view = null!;
    private readonly GachaItemView? _gacha = null;
    private readonly bool _isLobby = false;

    /// <summary>Seconds between automatic steps.</summary>
    private readonly int _maxTime = 20;
    private IGachaModel? _gachaModel;
    private (OfferDialogType Kind, int Id)[] _positions = [];
    private int _index;
    private float _secondsLeft;

    /// <summary>The id of the offer or gacha that is shown; 0 if there is none.</summary>
    public int CurrentId => _positions.ElementAtOrDefault(_index).Id;

    private bool IsPointerNear
    {
        get
        {
            var rect = (RectTransform)Transform;
            var margin = new Vector2(PointerMargin);
            return new Box(rect.Box.Min - margin, rect.Box.Size + (2 * margin)).Contains(UiCanvas.ToLocal(rect, Object.Loop.Input.Position));
        }
    }

    private bool ShowsGacha => _positions[_index].Kind == OfferDialogType.Gacha;

    [Inject]
    public void Init(IGachaModel gachaModel)
    {
        _gachaModel = gachaModel;
        Rebuild();
    }

    public void OnSwipeStep(bool back) => SetCurrent((_index + _positions.Length + (back ? -1 : 1)) % _positions.Length);

    public void SetCurrent(int index)
    {
        _index = index;
        foreach (var (position, counter) in _counters.Index())
        {
            counter.Container.SetActive(position < _positions.Length);
            counter.Select.SetActive(position == index);
        }

        _gacha?.Object.SetActive(ShowsGacha);
        _view.Object.SetActive(!ShowsGacha);
        if (ShowsGacha)
        {
            _gacha?.SetData(CurrentId);
        }
        else
        {
            _view.SetOfferData(CurrentId, null);
        }
    }

    protected override void Init()
    {
        Model.OnUpdateOffer -= Rebuild;
        Model.OnUpdateOffer += Rebuild;
    }

    protected override void OnCreated()
    {
        _swipe?.OnSwipeStep += OnSwipeStep;
        if (_isLobby)
        {
            _buttons?.Init(OpenCurrent);
        }
    }

    protected override void OnEnabled()
    {
        if (_gachaModel != null)
        {
            Rebuild();
        }
    }

    protected override void OnUpdate()
    {
        _secondsLeft -= Object.Loop.Time.Delta;
        if (_secondsLeft < 0 && _positions.Length > 0 && !IsPointerNear)
        {
            _secondsLeft = _maxTime;
            OnSwipeStep(back: true);
        }
    }

    protected override void OnDestroyed()
    {
        Model?.OnUpdateOffer -= Rebuild;
        base.OnDestroyed();
    }

    private void Rebuild()
    {
        var offers = Handler.GetActiveOffers(isCommon: true).Where(id => !_isLobby || Handler.GetOffer(id).IsLobby);
        var gachas = _gachaModel!.AvailableItems.Where(id => _isLobby && Handler.Gacha[id].IsPromo);
        _positions = [.. offers.Select(id => (OfferDialogType.Good, id)), .. gachas.Select(id => (OfferDialogType.Gacha, id))];
        if (_positions.Length > 0)
        {
            // Starts one ahead: the first automatic step comes at once and goes back.
            SetCurrent(1 % _positions.Length);
        }

        Object.SetActive(_positions.Length > 0);
    }

    private void OpenCurrent()
    {
        if (ShowsGacha)
        {
            Model.ShowGacha(CurrentId);
        }
        else
        {
            Model.ShowOffer(CurrentId);
        }
    }

    /// <summary>The page marker of one position.</summary>
    public sealed class Counter
    {
        public SceneObject Container { get; init; } = null!;

        public SceneObject Select { get; init; } = null!;
    }
}
