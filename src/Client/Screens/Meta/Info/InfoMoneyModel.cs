using Client.Framework.Windows;

namespace Client.Screens.Meta;

/// <summary>The window model of the information on a currency.</summary>
public sealed class InfoMoneyModel : BaseWindowModel<InfoMoneyModel>
{
    public void SetMoney(int id, bool isShort) => throw new NotImplementedException();

    public void SetMoneyNeeded(int id, float count) => throw new NotImplementedException();

    public void SetStamina(bool isShort) => throw new NotImplementedException();
}
