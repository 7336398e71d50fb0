using Client.Framework.Widgets;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>One offer on the shop's drum. Only the page in front shows its picture; a click on another brings that one to the front.</summary>
public sealed class OfferPage : Component
{
    private const float FadeSeconds = 0.15f;

    private readonly CanvasGroup _picture = null!;
    private readonly SceneObject _cover = null!;
    private BarabanScroller? _drum;
    private int _index;

    public void Init(BarabanScroller drum, int index)
    {
        _drum = drum;
        _index = index;
    }

    public void BringToFront() => _drum?.StepTo(_index);

    protected override void OnLateUpdate()
    {
        var isInFront = _drum?.CurrentIndex == _index;
        _cover.SetActive(!isInFront);
        _picture.Alpha = Math.Clamp(_picture.Alpha + ((isInFront ? 1 : -1) * Object.Loop.Time.Delta / FadeSeconds), 0, 1);
    }
}
