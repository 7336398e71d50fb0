using Client.Framework.App;
using Client.Framework.Widgets;
using Systems.Transitions;

namespace Client.Flow;

/// <summary>Opens one of the main windows, without waiting for it.</summary>
public sealed class ShowWindowScenario(WindowElement element) : BaseCallbackScenario
{
    private WidgetModel _navigation = null!;

    [Inject]
    public void Init(WidgetModel navigation) => _navigation = navigation;

    protected override void Run(Action done)
    {
        _navigation.GoTo(element);
        done();
    }
}
