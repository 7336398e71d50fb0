using Client.Framework.Resources;
using Engine.Loop;
using RiziVuder.Logic;
using Server.Protocol;

namespace Client.Startup;

/// <summary>Uploads the saved state: after a delay if the player has done something, or immediately on request.</summary>
public sealed class SyncStateController : IDisposable
{
    private static SyncStateController? _inst;

    private readonly GameLoop _loop;
    private readonly InitSettings _settings;
    private readonly LogicDataStorage _storage;
    private readonly CommandStorage _commands;
    private readonly IClientLogicContext _context;
    private readonly IServerSender _sender;
    private readonly Account _account;
    private readonly Routine _period;
    private bool _isSend;

    public SyncStateController(
        GameLoop loop, InitSettings settings, LogicDataStorage storage, CommandStorage commands, IClientLogicContext context, IServerSender sender)
    {
        _loop = loop;
        _settings = settings;
        _storage = storage;
        _commands = commands;
        _context = context;
        _sender = sender;
        _account = new Account(_loop.Preferences);
        _inst = this;
        _period = _loop.Start(Repeat());
    }

    /// <summary>Uploads the state now. Does nothing while no controller exists.</summary>
    public static void ForceUpdate() => _inst?.Send();

    public void Dispose()
    {
        _period.Stop();
        _inst = null;
        if (_isSend)
        {
            // The upload's result will never be known.
            LogicLog.IsClear = false;
        }
    }

    private IEnumerator<Wait?> Repeat()
    {
        while (true)
        {
            if (!LogicLog.IsClear)
            {
                Send();
            }

            yield return Wait.RealSeconds(_context.Static.SettingsStatic.GameSettings!.TimeoutUserSaveSuccess);
        }
    }

    private void Send()
    {
        if (!_isSend && !_commands.HasFailed)
        {
            _isSend = true;
            _loop.Start(Sync());
        }
    }

    private IEnumerator<Wait?> Sync()
    {
        // The player's log restarts here; the text contains all earlier entries.
        LogicLog.IsClear = true;
        var state = _storage.SavedState;
        yield return Wait.EndOfFrame;
        var sent = _sender.Send(SyncMessageRequest.Create(_account.Id, _account.Secret, _settings.SignatureSalt, state));
        yield return Wait.For(sent);
        _isSend = false;
        if (sent.HasError || !string.IsNullOrEmpty(sent.Responce?.ServerError))
        {
            // The entries stay for the next time, unless the player has done something meanwhile.
            LogicLog.IsClear = false;
        }
    }
}
