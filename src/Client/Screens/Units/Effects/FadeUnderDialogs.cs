using Client.Framework.App;
using Client.Framework.Windows;
using Engine.Canvas;
using Engine.Objects;
using Systems.Contracts;

namespace Client.Screens.Units;

/// <summary>Fades a group out while a dialog is open, so that only the backdrop shows around the dialog.</summary>
public sealed class FadeUnderDialogs : Component, IInjecteble
{
    private const float FadeSeconds = 0.16f;

    private readonly CanvasGroup _group = null!;

    private IGuiService? _gui;

    [Inject]
    public void Init(IGuiService gui) => _gui = gui;

    protected override void OnDisabled() => _group.Alpha = 1;

    protected override void OnUpdate()
    {
        var step = Object.Loop.Time.RealDelta / FadeSeconds;
        _group.Alpha = Math.Clamp(_group.Alpha + (_gui?.Logic.HasScreens == true ? -step : step), 0, 1);
    }
}
