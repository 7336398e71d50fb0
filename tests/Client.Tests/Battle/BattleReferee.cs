using Client.Battle;
using Client.Explorer;
using Client.Scenes;
using Harness;
using RiziVuder.Data;
using RiziVuder.Logic;
using RiziVuder.Logic.Accessors;
using RiziVuder.Logic.Static;
using Simulation.Battles;

namespace Client.Tests.Battle;

/// <summary>
/// Compares the screen with the saved state after the opening and in the frame in which any member's turn closes. Each turn is one
/// command, and the next is sent at least a frame later, so at that moment the save is the state after exactly that turn.
/// </summary>
internal sealed class BattleReferee : IContextImpactExecutor<IIUnitmpactInit>, IDisposable
{
    private readonly TestPlayer _player;
    private readonly BattleController _battle = (BattleController)Arena.Battle;
    private readonly BattleAccessor _rules;
    private TurnOrder? _order;
    private bool _hasBegun;
    private int _checkedTurn;

    public BattleReferee(TestPlayer player)
    {
        _player = player;
        _rules = ((InternalContext)player.Game.Logic).Accessors.BattleAccessor;
        player.Game.FrameEnded += Watch;

        // Scripts shift turns through an impact that leaves no trace in the state, so the referee passes it on.
        var providers = IIC.Get<IViewProviders>();
        providers.UnregisterImpact(Id);
        providers.RegisterImpact(this);
    }

    public int CheckedUnitTurns { get; private set; }

    public int CheckedMobTurns { get; private set; }

    public ImpactType Id => ImpactType.ImpUnitInit;

    public void Execute(ContextTargetData context, IIUnitmpactInit data)
    {
        var formulas = IIC.Get<IFormulaLogic>();
        if (formulas.CanCalculateFor(context.TargetId))
        {
            _order?.Shift(context.TargetId, (int)formulas.Calculate(data.Value, context.TargetId));
        }

        _battle.Execute(context, data);
    }

    public void Dispose() => _player.Game.FrameEnded -= Watch;

    private void Watch()
    {
        if (_battle.State is BattleStateType.NonActive or BattleStateType.Begin or BattleStateType.Preparing)
        {
            // The opening may shift turns before the first of them. With the game's own seed, ties end alike.
            _order = _battle.State == BattleStateType.Preparing ? _order ?? new(_rules, new(BattleController.TieSeed)) : null;
            _hasBegun = false;
        }
        else if (!_hasBegun)
        {
            _hasBegun = true;
            _checkedTurn = 0;
            Check();
        }
        else if (_battle.TurnCount != _checkedTurn)
        {
            Assert.Equal(++_checkedTurn, _battle.TurnCount);
            CheckedUnitTurns += _battle.Initiative.Last.isUnit ? 1 : 0;
            CheckedMobTurns += _battle.Initiative.Last.isUnit ? 0 : 1;
            Check();
        }
    }

    private void Check()
    {
        var saved = SavedBattle.Read(_player.Game);
        BattleScreen.AssertShows(_player, saved);
        if (saved.IsRunning)
        {
            _order!.Advance();
            Assert.Equal(_order.Members, _battle.Initiative.Queue.Select(entry => entry.id));
        }
    }
}
