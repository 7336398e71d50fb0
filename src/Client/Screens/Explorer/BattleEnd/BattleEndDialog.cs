using Client.Framework.Widgets;
using Client.Framework.Windows;

namespace Client.Screens.Explorer;

/// <summary>Asks whether to leave the battle; closing it any other way than by <see cref="Yes"/> means no.</summary>
public sealed class BattleEndDialog : BaseWindow<BattleEndModel>
{
    private readonly LogicTextComponent _text = null!;
    private BattleEndModel _model = null!;

    public void Yes()
    {
        _model.Yes();
        Close();
    }

    protected override void OnIniting(BattleEndModel model)
    {
        _model = model;
        _text.SetArgs(model.CountEnemies);
    }
}
