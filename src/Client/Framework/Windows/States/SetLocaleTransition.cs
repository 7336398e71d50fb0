/*
 * Sets new text keys on a list of labels when the state is entered; leaving only invokes the
 * callback, so the labels keep their keys.
 */
using Systems.ViewElements;

namespace Client.Framework.Windows.States;

/// <summary>Gives labels other text ids when its state is entered.</summary>
public sealed class SetLocaleTransitionData : BasicTransitionData<SetLocaleTransition, SetLocaleTransitionData>
{
    public List<Item> Items { get; } = [];

    public sealed class Item
    {
        public BaseLocaleElement? Element { get; set; }

        public string Key { get; set; } = "";
    }
}

public sealed class SetLocaleTransition : DirectedTransition<SetLocaleTransitionData>
{
    public override void Execute(Action? callback)
    {
        if (_isActive)
        {
            // Items apply in list order, so a label listed twice ends with the later key.
            Data.Items.ForEach(item => item.Element!.SetLabel(item.Key));
        }

        callback?.Invoke();
    }
}
