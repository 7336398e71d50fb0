using Engine.Objects;
using SkiaSharp;
using StateType = Client.Hud.HealthPresenter.StateType;

namespace Client.Hud;

public interface IHealthView
{
    void UpdateView(StateType state, params object[] parameters);
}

public sealed class HealthView(IHealthPresenter presenter, PersonageUIData.HealthUIData uiData) : IHealthView
{
    // As long as its clip; a number that stays longer would push the next one up.
    private const float ChangeSeconds = 1;

    private readonly List<SceneObject> _segments = uiData.Segments;

    private SceneObject Bar => uiData.HealthSegmentPrefab.Parent!;

    public void UpdateView(StateType state, params object[] parameters)
    {
        switch (state)
        {
            case StateType.Update:
                Refresh();
                break;
            case StateType.ChangeHealth:
                var label = uiData.HealthChangePrefab.FloatText(ChangeSeconds);
                label.Text = (string)parameters[0];
                label.Color = (SKColor)parameters[1];
                break;
            case StateType.Death:
                Bar.SetActive(false);
                break;
            case StateType.Hide:
                uiData.SetActive(false);
                break;
            case StateType.Show:
                uiData.SetActive(true);
                Bar.SetActive(true);
                break;
        }
    }

    private void Refresh()
    {
        var fills = presenter.GetHealthPresent();

        // A level-up can raise the maximum past a step of the segment table.
        if (_segments.Count != fills.Count)
        {
            _segments.ForEach(segment => segment.Destroy());
            _segments.Clear();
            _segments.AddRange(fills.Select(_ => uiData.HealthSegmentPrefab.Copy()));
        }

        var picture = presenter.IsCritical() ? uiData.CriticalHp : uiData.RegularHp;
        foreach (var (segment, (front, back)) in _segments.Zip(fills))
        {
            segment.ChildImage(0).FillAmount = back;
            segment.ChildImage(1).FillAmount = front;
            segment.ChildImage(1).Picture = picture;
        }

        uiData.PrecalculateDeathIcon.SetActive(presenter.IsPrecalculateDeath());
    }
}
