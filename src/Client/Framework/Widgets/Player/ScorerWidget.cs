using Base;
using Client.Models;
using RiziVuder.Logic.Static;

namespace Client.Framework.Widgets;

/// <summary>Shows one money with the player's live amount.</summary>
public sealed class ScorerWidget : BaseWidget
{
    /// <summary>The label of the money's scorer; leave it empty and call <see cref="SetData"/> to choose the money in code.</summary>
    private readonly string _scorerLabel = "";
    private readonly LogicTextComponent _text = null!;
    private readonly MoneyStaticView _staticView = new();

    /// <param name="itemId">A money id.</param>
    public void SetData(int itemId)
    {
        Disposables.Dispose();
        Show(Handler.GetMoney(itemId));
    }

    protected override void Init()
    {
        var data = Handler.Scorers.StaticStatic;
        if (_scorerLabel.Length > 0
            && data.Scorers.Values.FirstOrDefault(scorer => scorer.Label == _scorerLabel) is { } found
            && data.Moneys.Values.FirstOrDefault(money => money.ScorerId == found.Id) is { } shown)
        {
            Show(shown);
        }
    }

    private void Show(IMoney money)
    {
        _staticView.SetData(money);
        Disposables.Add(Handler.GetScorerProperty(money.ScorerId).Subscribe(value => _text.SetArgs(value ?? 0)));
    }
}
