using Client.Framework.Widgets;
using Engine.Animation;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Units;

/// <summary>One slot of the missions window: a postcard over a postmark.</summary>
public sealed class UnitMissionsScreenItemView : BaseElement
{
    private const string LeaveClip = "leave";

    private readonly CanvasGroup _container = null!;
    private readonly Button _btn_GoTo = null!;
    private readonly Button _btn_MissionComplete = null!;
    private readonly SceneObject _completeImage = null!;
    private readonly LogicTextComponent _missionDesc = null!;
    private readonly LogicTextComponent _missionProgress = null!;
    private readonly DropComponent _dropComponent = null!;
    private readonly Bar _bar = null!;
    private readonly ClipPlayer _motion = null!;

    /// <summary>Lies under the card and shows once that is gone.</summary>
    private readonly SceneObject _delivered = null!;

    public void Show(MissionStatus status, Action claim, Action goTo)
    {
        var isFull = status.Value >= status.MaxValue;
        _missionDesc.SetArgs(status.Description);
        _missionProgress.SetArgs(status.Value, status.MaxValue);
        _bar.SetImmediately(isFull ? 1 : (float)status.Value / status.MaxValue);
        _completeImage.SetActive(isFull);
        _btn_MissionComplete.Object.SetActive(isFull);
        _btn_GoTo.Object.SetActive(!isFull);
        _missionProgress.Object.SetActive(!isFull);
        _bar.Object.SetActive(!isFull);
        _dropComponent.Object.SetActive(status.Reward?.Item != null);
        if (status.Reward is { Item: { } item } reward)
        {
            _dropComponent.SetData(item, reward.Value);
        }

        _btn_GoTo.Click.Add(goTo);
        _btn_MissionComplete.Click.Add(() => Claim(claim));
    }

    /// <summary>A delivered mission leaves its postmark; a slot that never had one takes no room.</summary>
    public void ShowEmpty(bool isDelivered)
    {
        _container.Alpha = 0;
        TakeNoInput();
        _delivered.SetActive(isDelivered);
        Object.Get<LayoutElement>()?.IgnoresLayout = !isDelivered;
    }

    // The command would pay a completed task again, so the card stops taking input before it fades.
    private void Claim(Action claim)
    {
        TakeNoInput();
        claim();
        _delivered.SetActive(true);
        _motion.Play(LeaveClip);
    }

    private void TakeNoInput()
    {
        _container.Interactable = false;
        _container.BlocksRaycasts = false;
    }
}
