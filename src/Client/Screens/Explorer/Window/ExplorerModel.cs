using System.Numerics;
using Base;
using Client.Battle;
using Client.Explorer;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Framework.Windows;
using RiziVuder.Logic;

namespace Client.Screens.Explorer;

/// <summary>The model of the window that holds the popups of a run. The explorer facade fills it with every request.</summary>
public sealed class ExplorerModel : BaseWindowModel<ExplorerModel>
{
    private readonly ObservableValue<ExplorerWindow> _window = new(default);
    private readonly ObservableValue<int> _unitId = new(0);
    private readonly ObservableValue<int> _abilityId = new(0);
    private readonly Dictionary<int, ExpData> _startExp = [];
    private ExplorerFacade _api = null!;
    private bool _isPopupOpen;

    /// <summary>Asks the view to close its popups.</summary>
    public event Action? OnHide;

    public IExplorerData Explorer => _api.ExplorerData;

    /// <summary>The latest battle, also after it has ended; null before the first.</summary>
    public IBattleData? Battle { get; private set; }

    public IObservableValue<ExplorerWindow> Window => _window;

    public IObservableValue<int> UnitId => _unitId;

    public IObservableValue<int> AbilityId => _abilityId;

    public int AbilityUnitId { get; private set; }

    public AbilityShowType AbilityShowType { get; private set; }

    /// <summary>Where the popup that was asked for last points, in canvas units from the centre of the screen.</summary>
    public Vector3 Point { get; private set; }

    /// <summary>The experience with which the unit in the panel began the run; null for a guest.</summary>
    public ExpData? Old { get; private set; }

    [Inject]
    public void Init(ExplorerFacade api, IClientLogicContext context)
    {
        _api = api;
        _isPopupOpen = false;
        Battle = null;
        _startExp.Clear();
        // A record without a level only counts shards; its unit can still take part as a guest.
        foreach (var unit in context.State.UnitsState.Units.Where(unit => unit.Level.Value > 0))
        {
            _startExp[unit.Id] = new ExpData(unit.Exp.Value, unit.Level.Value);
        }
    }

    public void SetTooltipData(ExplorerWindow window, Vector3 position)
    {
        OpenAt(position);
        _window.Publish(window);
    }

    public void SetDetailedData(int unitId, Vector3 position)
    {
        OpenAt(position);
        Old = _startExp.GetValueOrDefault(unitId);
        _unitId.Publish(unitId);
    }

    public void SetAbilityTooltipData(int unitId, int abilityId, Vector3 position, AbilityShowType type)
    {
        OpenAt(position);
        AbilityUnitId = unitId;
        AbilityShowType = type;
        _abilityId.Publish(abilityId);
    }

    public void SetBattle(IBattleData battleData) => Battle = battleData;

    /// <summary>Closes the open popup, if there is one.</summary>
    public void HideTooltip()
    {
        if (_isPopupOpen)
        {
            OnHide?.Invoke();
        }
    }

    /// <summary>A popup has closed: the stage takes input again. The arguments are those of the popups' close event.</summary>
    public void Click(TooltipBase? tooltip, bool flag)
    {
        _isPopupOpen = false;
        _api.Controller.SetActivationState(ActivationState.HideGui);
    }

    private void OpenAt(Vector3 position)
    {
        _isPopupOpen = true;
        Point = position;
    }
}
