using Engine.Loop;
using RiziVuder.Logic;
using Systems.Contracts;
using TurnBasedLogic.Core;

namespace Client.Flow;

/// <summary>
/// Sends the time-driven commands of the meta game once per real second. Deadlines are compared with the wall clock, so neither
/// the battle speed nor a suspended machine shifts them.
/// </summary>
public sealed class ImpactTickerLogic : ITimeModel, IDisposable
{
    private readonly IClientLogicContext _context;
    private readonly HostEnvironment _environment;
    private readonly IDisposable _routine;
    private long _time;

    public ImpactTickerLogic(IUpdateProvider provider, IClientLogicContext context, HostEnvironment environment)
    {
        _context = context;
        _environment = environment;
        _routine = provider.StartCoruntine(Run());
    }

    public long DailySeconds => DailyReset.GetSecondsLeft(_environment.Now);

    public long NextDay => _environment.Now + DailySeconds;

    /// <summary>Seconds until the next timed gacha expires; null if there is none.</summary>
    public long? GachaSeconds => _context.State.InventoryState.GetNextUpdate() is not 0 and var next ? next - _environment.Now : null;

    public void Dispose() => _routine.Dispose();

    private IEnumerator<Wait?> Run()
    {
        while (true)
        {
            UpdateTicker();
            UpdateDaily();
            UpdateGacha();
            UpdateGoodGroups();
            UpdateChest();
            yield return Wait.RealSeconds(1);
        }
    }

    private void UpdateTicker()
    {
        if (!_context.State.ExplorerState.IsRun.Value)
        {
            _context.Commands.ActivationTicker(0);
        }
    }

    private void UpdateDaily()
    {
        var now = _environment.Now;
        // The clock can also be put back while the game runs.
        if (DailyReset.IsDue(_context, now) || now < _time)
        {
            DailyReset.StartSession(_context, now);
        }

        _time = now;
    }

    private void UpdateGacha()
    {
        if (GachaSeconds <= 0)
        {
            _context.Commands.UpdateGacha();
        }
    }

    private void UpdateGoodGroups()
    {
        foreach (var (id, design) in _context.Static.ShopStatic.GoodGroups)
        {
            if (design.Period > 0 && _context.State.ShopState.Groups.TryGetValue(id, out var group) && group.FinishTime.Value <= _environment.Now)
            {
                _context.Commands.RefreshGroup(id, force: false);
            }
        }
    }

    private void UpdateChest()
    {
        if (_context.State.InventoryState.ChestProgress.Value?.FinishTime <= _environment.Now)
        {
            _context.Commands.FinishHackChest();
        }
    }
}
