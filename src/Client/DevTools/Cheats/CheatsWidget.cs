/*
 * Gives one button two uses, decided by _isInit. OnUpdate looks for CheatModel.Instance in every
 * frame and, once it exists, changes the caption and sets the flag for good. From then on a click
 * opens the cheat window instead of sending the log.
 */
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Services;
using Engine.Canvas;
using Engine.Objects;
using Systems.Contracts;

namespace Client.DevTools;

/// <summary>The cheat button. Until the start-up has built the cheats, it uploads the log instead.</summary>
public sealed class CheatsWidget : Component, IInjecteble
{
    private readonly Button _cheats = null!;
    private IElementsManager _container = null!;
    private SlackMessenger _slack = null!;
    private bool _isInit;

    [Inject]
    public void Init(IElementsManager diContainer, SlackMessenger slack)
    {
        _container = diContainer;
        _slack = slack;
    }

    protected override void OnCreated() => _cheats.Click.Add(OnClick);

    protected override void OnUpdate()
    {
        if (!_isInit && CheatModel.Instance != null)
        {
            _cheats.Object.GetInChildren<TextLabel>()!.Text = "Читы";
            _isInit = true;
        }
    }

    /// <summary>
    /// Clears the shared model, so a widget created later starts with the log upload again until
    /// Create has run anew.
    /// </summary>
    protected override void OnDestroyed() => CheatModel.Clear();

    private void OnClick()
    {
        if (_isInit)
        {
            // The window service is resolved only at the click, when the cheats are known to
            // exist.
            _container.Resolve<IGuiService>().GetData<CheatViewModel>().Show();
        }
        else
        {
            _slack.SendLogs(null);
        }
    }
}
