using System.Numerics;
using Client.Battle;
using Client.Explorer;
using Client.Personages;
using Client.Scenes;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using StateType = Client.Hud.CurrentUnitPresenter.StateType;

namespace Client.Hud;

/// <summary>The panel with the acting unit's portrait and what its selected ability does.</summary>
public interface ICurrentUnitModel
{
    void ChangeVisible(bool show);

    void ChangeState(bool enable);

    void Update();

    void AbilityInfoWindow(Vector2 position);

    string? GetUnitIcon();

    string? GetAbilityIcon();

    string? GetAbilityTitle();

    /// <summary>The damage and healing of the selected ability.</summary>
    List<(string? icon, int value)> GetParameters();

    /// <summary>The icons of the buffs that the selected ability applies.</summary>
    List<string?> GetStatuses();
}

public sealed class CurrentUnitModel : ICurrentUnitModel
{
    private readonly IBattleController _battleController = IIC.Get<IBattleController>();
    private readonly ICurrentUnitPresenter _presenter;
    private AbstractUnit? _currentUnit;

    public CurrentUnitModel(UIData.CurrentUnitData uiData) => _presenter = new CurrentUnitPresenter(this, uiData);

    private IAblilityBattleData? Selected => _currentUnit?.FindAbility(_battleController.SelectedAbility);

    public void ChangeVisible(bool show)
    {
        if (!show)
        {
            _currentUnit = null;
        }

        _presenter.UpdateView(show ? StateType.Show : StateType.Hide);
    }

    public void ChangeState(bool enable) => _presenter.UpdateView(StateType.Enable, enable);

    public void Update()
    {
        if (!_battleController.CurrentTurn.inProgress)
        {
            _currentUnit = FieldMembers.ActingUnit;
            _presenter.UpdateView(StateType.Update);
        }
    }

    public void AbilityInfoWindow(Vector2 position) => _currentUnit?.ShowAbility(_battleController.SelectedAbility, position, AbilityShowType.Top);

    public string? GetUnitIcon() => _currentUnit?.Parameters().OrvanId;

    public string? GetAbilityIcon() => Selected?.Ability.OrvanId;

    public string? GetAbilityTitle() => Selected?.Ability.Title;

    public List<(string? icon, int value)> GetParameters() =>
    [
        .. Blocks(AbilityActionType.Action).Select(block =>
            (_battleController.GetAbilityActionInfo(block.ActionInfoId, false), Math.Abs(_currentUnit!.Calculate(block.Value)))),
    ];

    public List<string?> GetStatuses() => [.. Blocks(AbilityActionType.Buff).Select(block => _battleController.GetAbilityActionInfo(block.BuffId, true))];

    private IEnumerable<IAblityActionBlock> Blocks(AbilityActionType kind) =>
        (Selected?.Actions ?? []).Select(action => action.Block).OfType<IAblityActionBlock>().Where(block => block.Template == kind);
}
