using Client.Framework.App;
using Client.Framework.Windows;
using Client.Models;
using Client.Screens.Meta;
using RiziVuder.Logic;
using RiziVuder.Logic.Static;

namespace Client.Screens.Units;

/// <summary>One mission as its slot shows it. The default value stands for no mission.</summary>
public readonly record struct MissionStatus(string? Description, int TaskId, int Value, int MaxValue, IDropItem? Reward);

public interface IUnitMissionsModel
{
    /// <summary>The slot numbers of the missions that are not claimed yet.</summary>
    List<int> GetActiveMissions();

    int GetTotalSlots();

    int GetTotalMissions();

    MissionStatus GetMissionStatus(int slot);

    int GetUnitId();

    void MissionGoTo(int taskId);

    /// <summary>Claims the reward; the callback finds it in the drop calculator.</summary>
    void MissionComplete(int taskId, Action? callback);
}

/// <summary>The window model of a traveller's missions.</summary>
public sealed class UnitMissionsModel : BaseWindowModel<UnitMissionsModel>, IUnitMissionsModel
{
    private const int SlotCount = 10;

    private IClientLogicContext _logic = null!;
    private ITransactionService _transactions = null!;
    private ITasksModel _tasks = null!;
    private DropCalculator _dropCalculator = null!;
    private List<ITaskModel> _missions = [];
    private int _unitId;

    [Inject]
    public void Init(IClientLogicContext logic, ITransactionService transactions, ITasksModel tasks, DropCalculator dropCalculator)
    {
        _logic = logic;
        _transactions = transactions;
        _tasks = tasks;
        _dropCalculator = dropCalculator;
    }

    public void Init(int selectedUnitId)
    {
        _unitId = selectedUnitId;
        _missions = [.. _tasks.GetMissionIds.Select(_tasks.Get).Where(task => task.Static.UnitId == selectedUnitId)];
    }

    public List<int> GetActiveMissions() => [.. _missions.Where(task => task.State?.Complete.Value != true).Select(task => task.Static.SlotId)];

    /// <summary>Whether the slot has a mission, claimed or not.</summary>
    public bool HasMission(int slot) => _missions.Exists(task => task.Static.SlotId == slot);

    public int GetTotalSlots() => SlotCount;

    public int GetTotalMissions() => _missions.Count;

    public int GetUnitId() => _unitId;

    public MissionStatus GetMissionStatus(int slot)
    {
        if (_missions.Find(task => task.Static.SlotId == slot) is not { } mission)
        {
            LogUtility.Warning($"<GetMissionStatus>: not found mission unit [{_unitId}] for slot [{slot}]", LogSystemType.Default);
            return default;
        }

        var (task, progress) = (mission.Static, mission.Value.Value);
        return new MissionStatus(task.Description, task.Id, progress?.Value ?? 0, progress?.MaxValue ?? 1, task.Items.GetValueOrDefault(0));
    }

    public void MissionComplete(int taskId, Action? callback)
    {
        var announcement = ShowNewUnitScenario.FromNow(_logic.State);
        _dropCalculator.Refresh();
        _logic.Commands.CompleteTask(taskId);
        callback?.Invoke();
        _transactions.Execute(announcement);
    }

    /// <summary>A mission has no place of its own, so nothing opens.</summary>
    public void MissionGoTo(int taskId)
    {
    }
}
