using Engine.Objects;

namespace Client.Framework.Widgets;

/// <summary>Shows the charges of an ability.</summary>
public sealed class AmplificationComponent : Component
{
    private readonly SceneObject _amplificationContainer = null!;
    private readonly StarsComponent? _charges = null;
    private readonly LogicTextComponent? _countCharges = null;

    /// <summary>The display is hidden without a record.</summary>
    public void SetData(object? record) => _amplificationContainer.SetActive(record != null);

    public void SetValues(int max, int current)
    {
        _charges?.SetData(max, current, StarsComponent.State.Brown);
        _countCharges?.SetArgs(current, max);
    }
}
