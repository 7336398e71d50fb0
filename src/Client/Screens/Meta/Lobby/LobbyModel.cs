using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;

namespace Client.Screens.Meta;

/// <summary>The hall: the root of the persistent windows. Its widgets navigate by themselves.</summary>
public sealed class LobbyModel : BaseWindowModel<LobbyModel>
{
    /// <summary>The player level that the hall showed last; null before its first show.</summary>
    public int? ShownLevel { get; set; }

    [Inject]
    public void Init(IGachaModel gacha) => gacha.RefreshAll();

    /// <summary>Explains a lock; both arguments are text labels.</summary>
    public void ShowAchievements(string title, string text) => _gui.GetData<LockedElementModel>().Show(model => model.SetLockedText(title, text));
}
