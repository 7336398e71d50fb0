/*
 * Defines logout, plus login and token requests answered through callbacks.
 */
namespace Client.Framework.App;

public interface ISocialProvider : IPluginProvider
{
    void Login(Action<bool, SocialPlayerData?>? onResult, bool isSilent);

    void Logout();

    void GetToken(Action<object?>? onToken);
}
