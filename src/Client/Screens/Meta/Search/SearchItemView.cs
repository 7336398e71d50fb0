using Client.Framework.Widgets;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>One entry of the source list. Good groups and gachas have a button that leads there; other kinds act through their own views.</summary>
public sealed class SearchItemView : BaseElement
{
    private readonly Button? _goTo = null;
    private readonly SceneObject? _chance = null;
    private Action? _onGoTo;

    public void Init(int id, InfoSearchType type, ISearchViewModel model)
    {
        _onGoTo = () => model.Action(type, id);
        _chance?.SetActive(model.IsChance(type, id));
    }

    public void OnGoTo() => _onGoTo?.Invoke();

    protected override void OnCreated() => _goTo?.Click.Add(OnGoTo);
}
