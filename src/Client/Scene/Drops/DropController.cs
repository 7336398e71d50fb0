/*
 * Listens for gains from the logic and gives each one a view with its own coroutine. OnDropFell
 * picks a spot near the source; Live drops the view there and waits for a tap, a move of the team
 * or the time limit; FlyToBag then carries it to the corner of the view. Initialize needs the
 * stage camera in the storage and IUXData in the registry.
 */
using System.Numerics;
using Client.Battle;
using Client.Explorer;
using Client.Framework.Resources;
using Client.Hud;
using CoreGameplay;
using Engine.Graphics;
using Engine.Loop;
using Engine.Objects;

namespace Client.Scenes;

public interface IDropController
{
    void Initialize();
}

/// <summary>Shows each gain as a pick-up that flies to the bag when it is tapped, when the team walks on, or after a while.</summary>
public sealed class DropController : IDropController, IDisposable
{
    private const string TemplateName = "system_DropPrefab";
    private const float GridStep = 80;
    private const float GridJitter = 0.25f;

    /// <summary>Of ten pick-ups side by side.</summary>
    private const float FallWidth = 520;

    private const float FallFrom = 200;
    /// <summary>
    /// Also the age from which a tap counts, and the pace at which an unfinished fade-in is
    /// completed during the flight.
    /// </summary>
    private const float FallSeconds = 0.5f;
    private const float FlightSeconds = 1;
    /// <summary>
    /// A share of the flight, not a time in seconds.
    /// </summary>
    private const float CountShownFor = 0.75f;
    private const float ArrivalScale = 0.6f;

    private static readonly Vector2 BagViewportPoint = new(0.9f, 0.9f);
    private static readonly Vector2[] GridPoints =
        [new(0, 0), new(0, 1), new(0, -1), new(1, 0), new(1, 1), new(1, -1), new(-1, 0), new(-1, 1), new(-1, -1), new(-2, -1)];

    /// <summary>
    /// Kept between calls, so gains that fall shortly after one another also avoid the spots
    /// already used in this round.
    /// </summary>
    private readonly List<Vector2> _freeGridPoints = [];
    private StageCamera _stageCamera = null!;

    private static IUIController Hud => IIC.Get<IUIController>();

    private Camera Camera => _stageCamera.Camera;

    public void Initialize()
    {
        _stageCamera = IIC.Get<IRuntimeDataStorage>().Get<StageCamera>();
        IIC.Get<IUXData>().DropFell += OnDropFell;
        LogicController.I.RegisterIDisposable(this);
    }

    /// <summary>
    /// Works because LogicController clears the registry only after the disposals.
    /// </summary>
    public void Dispose() => IIC.Get<IUXData>().DropFell -= OnDropFell;

    /// <summary>The share of the way down at a moment of the fall: two eased steps, then the pick-up hovers.</summary>
    private static float FallCurve(float progress) =>
        (0.2f * Easing.Smooth(progress / 0.25f)) + (0.15f * Easing.Smooth((progress - 0.25f) / 0.25f));

    /// <summary>
    /// Gives a factor from 0.75 to just under 1.25, so a grid step of 80 becomes 60 to 100 units.
    /// </summary>
    private static float Jitter() => 1 + (GridJitter * ((2 * Random.Shared.NextSingle()) - 1));

    private static DropUIData CreateDropView(IDropData drop)
    {
        var view = IIC.Get<IResourceService>().GetSync<SceneObject>(TemplateName)!.Get<DropUIData>()!;
        view.Back.IsEnabled = !string.IsNullOrEmpty(drop.BackOrvanId);
        view.Back.Picture = view.Back.IsEnabled ? UIController.GetImageOrDefault(drop.BackOrvanId) : null;
        view.View.Picture = UIController.GetImageOrDefault(drop.IconOrvanId);
        view.CountText.Text = $"{drop.Count}";
        return view;
    }

    private void OnDropFell(List<IDropData> items)
    {
        var center = new Vector2(FindSourceX(), IIC.Get<IUnitsControl>().UnitsContainer.Position.Y);
        foreach (var item in items)
        {
            var view = CreateDropView(item);
            // Point (1, -1) with factors 1.1 and 0.9 lands 88 units right of the centre and 72
            // below it. The point (0, 0) stays exactly on the centre.
            var spot = center + (TakeGridPoint() * new Vector2(Jitter(), Jitter()) * GridStep);
            view.Object.Loop.Start(Live(view, new Vector3(spot, 0)), view.Object);
        }

        if (IIC.Get<IBattleController>().State == BattleStateType.NonActive)
        {
            Hud.AudioEvent(UIAudioEventTypeEnum.DropResources);
        }
    }

    /// <summary>Gains fall beside the thing that gives them, and in the middle of the view when no thing does.</summary>
    private float FindSourceX() => IIC.Get<IExplorerData>().TargetObject is { } thing
        ? _stageCamera.KeepInView(IIC.Get<IInteractionControl>().GetPosition(thing).X, FallWidth)
        : Camera.View.Center.X;

    // Ten pick-ups in a row land on ten different spots.
    private Vector2 TakeGridPoint()
    {
        if (_freeGridPoints.Count == 0)
        {
            _freeGridPoints.AddRange(GridPoints);
        }

        // The index stays inside the list: 0 to 9 with ten points left, and 0 with one.
        var point = _freeGridPoints[(int)MathF.Round(Random.Shared.NextSingle() * (_freeGridPoints.Count - 1))];
        _freeGridPoints.Remove(point);
        return point;
    }

    private IEnumerator<Wait?> Live(DropUIData view, Vector3 spot)
    {
        var team = IIC.Get<IUnitsControl>();
        // Compared again after each frame; any difference means that the team has moved and ends
        // the wait, even in the middle of the fall.
        var teamPosition = team.GetLocationRelativePosition(byUnits: false);
        var explorer = IIC.Get<IExplorerData>();
        var waitSeconds = explorer.Game.WaitTimeAutoreceiveDrop;
        var age = 0f;
        var isTapped = false;
        view.CollectBtn.Click.Add(() =>
        {
            // Taps during the fall are ignored, and a second tap does not repeat the sound.
            if (age >= FallSeconds && !isTapped)
            {
                isTapped = true;
                Hud.AudioEvent(UIAudioEventTypeEnum.ResourceClick);
            }
        });
        do
        {
            var progress = Math.Min(1, age / FallSeconds);
            view.Container.Alpha = progress;
            // The curve ends at 0.2 + 0.15 = 0.35, so the pick-up comes to rest 200 * 0.65 = 130
            // units above the spot.
            view.Transform.Position = spot + new Vector3(0, FallFrom * (1 - FallCurve(progress)), 0);
            yield return null;
            if (!explorer.IsExplorerRun.Value)
            {
                // The rewards for finishing would fall behind the end window; the result window lists them.
                view.Object.Destroy();
                yield break;
            }

            age += view.Object.Loop.Time.Delta;
        }
        while (!isTapped && age < waitSeconds && team.GetLocationRelativePosition(byUnits: false) == teamPosition);

        yield return Wait.For(FlyToBag(view));
        view.Object.Destroy();
    }

    private IEnumerator<Wait?> FlyToBag(DropUIData view)
    {
        var start = view.Transform.Position;
        // Below 1 when the team moved before the fall was over; the flight continues the fade-in
        // from here.
        var startAlpha = view.Container.Alpha;
        return TweenUtils.Float(0, 1, FlightSeconds, progress =>
        {
            // Hiding the count makes this condition false, so the sound plays once per flight.
            if (progress >= CountShownFor && view.CountText.Object.IsActive)
            {
                Hud.AudioEvent(UIAudioEventTypeEnum.ResourceCollect);
                view.CountText.Object.SetActive(false);
            }

            // The first part finishes the fade-in: from 0.4, a progress of 0.1 gives 0.6. The
            // second fades out over the last tenth: 0.95 gives 0.5.
            view.Container.Alpha = Math.Min(Math.Min(1, startAlpha + (progress / FallSeconds)), (1 - progress) * 10);
            // The bag's place is worked out again at each step, so the flight still ends in the
            // corner when the camera moves.
            view.Transform.Position = Vector3.Lerp(start, Camera.ViewportToWorld(BagViewportPoint), Easing.Smooth(progress));
            view.Transform.LocalScale = Vector3.One * float.Lerp(1, ArrivalScale, progress);
        });
    }
}
