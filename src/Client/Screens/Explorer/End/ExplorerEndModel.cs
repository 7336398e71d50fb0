using Client.Explorer;
using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;

namespace Client.Screens.Explorer;

/// <summary>Holds the reason why the run stops and the player's choice.</summary>
public sealed class ExplorerEndModel : BaseWindowModel<ExplorerEndModel>
{
    private readonly HashSet<int> _selectedItems = [];
    private IClientLogicContext _context = null!;
    private IStagesModel _stages = null!;

    /// <summary>The answer; it is read after the window has closed.</summary>
    public EndExplorerResult State { get; private set; }

    public LeaveCode IsForce { get; private set; }

    public int StageId { get; private set; }

    public IStageModel StageModel { get; private set; } = null!;

    public int Stamina => _context.State.ExplorerState.GetStamina(StageId, _context.State.ScorersState);

    public int MaxInteractive => _context.State.ExplorerState.GetCountInteractive(StageId);

    /// <summary>The rules do not count used objects, so this is always 0.</summary>
    public int CompleteInteractive => 0;

    public bool AllUnitsDead => _context.State.UnitsState.ExplorerUnitsStatic.Length == 0;

    /// <summary>The foe that the team lost its last battle to.</summary>
    public IMob? Victor { get; private set; }

    public IEnumerable<int> MissionUnits { get; } = [];

    /// <summary>The price of the next stamina refill.</summary>
    public IPrice? Price { get; private set; }

    /// <summary>The stamina that a refill gives.</summary>
    public int BuyStamina => _context.Static.SettingsStatic.PlayerSettings!.BuyStamina;

    [Inject]
    public void Init(IClientLogicContext context, IStagesModel stages)
    {
        _context = context;
        _stages = stages;
    }

    public void Init(LeaveCode code, int stageId, IMob? victor = null)
    {
        Victor = victor;
        StageId = stageId;
        StageModel = _stages.GetStage(stageId);
        IsForce = code;
        State = code == LeaveCode.Cancel ? EndExplorerResult.Cancel : EndExplorerResult.Exit;
        Price = _context.State.SettingsState.GetPriceStamina(_context.State.ExplorerState.RefreshNumber.Value);
    }

    public void SetStateResult(EndExplorerResult result) => State = result;

    public void SelectItem(int itemId, bool isSelected)
    {
        if (isSelected)
        {
            _selectedItems.Add(itemId);
        }
        else
        {
            _selectedItems.Remove(itemId);
        }
    }
}
