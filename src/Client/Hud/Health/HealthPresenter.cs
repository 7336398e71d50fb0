using Client.Explorer;
using Client.Scenes;
using SkiaSharp;

namespace Client.Hud;

public interface IHealthPresenter
{
    void UpdateView(HealthPresenter.StateType state, params object[] parameters);

    List<(float front, float back)> GetHealthPresent();

    bool IsCritical();

    bool IsPrecalculateDeath();
}

public sealed class HealthPresenter : IHealthPresenter
{
    private static readonly SKColor Cream = new(0xFF, 0xF3, 0xDC), Green = new(0xBF, 0xE0, 0x8A);

    private readonly IHealthModel _model;
    private readonly IHealthView _view;

    public HealthPresenter(IHealthModel model, PersonageUIData.HealthUIData uiData)
    {
        _model = model;
        _view = new HealthView(this, uiData);
    }

    public enum StateType { Update, ChangeHealth, Death, Hide, Show }

    public void UpdateView(StateType state, params object[] parameters) =>
        _view.UpdateView(state, state == StateType.ChangeHealth ? DescribeChange((int)parameters[0]) : parameters);

    public List<(float front, float back)> GetHealthPresent() =>
        HealthSegments.Fills(_model.GetHealthSegments(), _model.GetMaxHealth(), _model.GetCurrentHealth(), _model.GetPrecalculateHealth());

    public bool IsCritical() => _model.CriticalHealth();

    public bool IsPrecalculateDeath() => _model.PrecalculateDeath();

    private static object[] DescribeChange(int change) => change switch
    {
        > 0 => [$"+{change}", Green],
        < 0 => [$"{-change}", Cream],
        0 => [IIC.Get<IUXData>().GetText("battle_miss").text ?? UIController.GetDefaultText(), Cream],
    };
}
