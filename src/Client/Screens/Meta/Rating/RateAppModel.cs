using Client.Framework.App;
using Client.Framework.Resources;
using Client.Framework.Windows;
using Client.Startup;
using Engine.Loop;
using RiziVuder.Logic;
using Server.Protocol;

namespace Client.Screens.Meta;

public interface IRateAppModel
{
    /// <summary>Whether this rating leads on to the game's store page.</summary>
    bool LeadsToStore(int stars);

    /// <summary>Records the rating, and opens the store page if it leads there.</summary>
    void GoToStore(int stars);

    void SendToSupport(int stars, string message);
}

/// <summary>The window model of the rating dialog.</summary>
public sealed class RateAppModel : BaseWindowModel<RateAppModel>, IRateAppModel
{
    public const int TopRating = 5;

    private GameLoop _loop = null!;
    private CommonSettings _settings = null!;
    private IServerSender? _sender;

    private enum RatingAction { Store = 1, Support = 2, Finished = 3 }

    [Inject]
    public void Init(GameLoop loop, CommonSettings settings, IServerSender? sender = null)
    {
        _loop = loop;
        _settings = settings;
        _sender = sender;
    }

    public bool LeadsToStore(int stars) => stars == TopRating && _settings.StorePage.Length > 0;

    public void GoToStore(int stars)
    {
        LogicLog.LogRating(stars, (int)(LeadsToStore(stars) ? RatingAction.Store : RatingAction.Finished));
        if (LeadsToStore(stars))
        {
            _loop.Input.Desktop.OpenLink(_settings.StorePage);
        }
    }

    public void SendToSupport(int stars, string message)
    {
        LogicLog.LogRating(stars, (int)RatingAction.Support);
        _sender?.Send(new RatingMessageRequest { Id = new Account(_loop.Preferences).Id, Stars = stars, Message = message });
    }
}
