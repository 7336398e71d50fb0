using Base;
using Client.Framework.App;
using Client.Models;

namespace Client.Screens.Meta;

/// <summary>Which words the money dialog uses. The names are visual states.</summary>
public enum LabelItemType { Stamina = 0, Expirience = 1, Money = 2 }

public interface IInfoMoneyModel : IInfoModel
{
    LabelItemType LabelType { get; }

    /// <summary>The amount that is missing now.</summary>
    float Needed { get; }
}

/// <summary>The window model of the information on a money, by its money id.</summary>
public sealed class InfoMoneyModel : InfoModel<InfoMoneyModel>, IInfoMoneyModel
{
    private ViewDataHandler _handler = null!;
    private IObservableValue<long?> _owned = null!;
    private float _wanted;

    public LabelItemType LabelType { get; private set; }

    public float Needed => Math.Max(0, _wanted - (_owned.Value ?? 0));

    [Inject]
    public void Init(ViewDataHandler handler) => _handler = handler;

    public void SetMoney(int id, bool isShort) => Prepare(id, InfoItemType.Common, isShort);

    /// <param name="id">The money id.</param>
    /// <param name="count">The amount that is missing at this moment.</param>
    public void SetMoneyNeeded(int id, float count)
    {
        Prepare(id, InfoItemType.Needed, isShort: false);
        _wanted = count + (_owned.Value ?? 0);
    }

    public void SetStamina(bool isShort) => SetMoney(_handler.GetMoneyForScorer(_handler.Scorers.StaminaIdStatic).Id, isShort);

    public override void PostInit(int id, bool isShort)
    {
        var scorerId = _handler.GetMoney(id).ScorerId;
        _owned = _handler.GetScorerProperty(scorerId);
        _wanted = 0;
        LabelType = scorerId == _handler.Scorers.StaminaIdStatic ? LabelItemType.Stamina
            : scorerId == _handler.Scorers.ExpIdStatic ? LabelItemType.Expirience
            : LabelItemType.Money;
        base.PostInit(id, isShort);
    }

    protected override SearchModel CreateSearch(int id) => SearchModel.CreateForMoney(Container, id, Close);
}
