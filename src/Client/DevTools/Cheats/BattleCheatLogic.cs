/*
 * Fills two rows of drop-downs, three ally slots and four enemy slots, and turns each choice or
 * button press into a command. Init must come first, because it builds the choice lists in which
 * the rows look up their members. When the component is enabled during a battle, Follow subscribes
 * to the battle's data and redraws both rows. The handlers never redraw anything themselves: a
 * command changes the data, and the subscriptions bring the change back to the rows. Disabling the
 * component drops the subscriptions.
 */
using Base;
using Client.Battle;
using Client.Explorer;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Hud;
using Client.Scenes;
using Engine.Objects;
using RiziVuder.Logic;
using Systems.Common;
using Systems.Contracts;

namespace Client.DevTools;

/// <summary>Replaces the members of a running battle slot by slot, sets their health and fills the mana.</summary>
public sealed class BattleCheatLogic : Component, IInjecteble
{
    private static readonly int[] AllySlots = [1, 2, 3];
    private static readonly int[] EnemySlots = [1, 2, 3, 4];
    /// <summary>
    /// Heads both choice lists, so position 0 always means an empty slot. Choosing it hands the id
    /// -1 to the command.
    /// </summary>
    private static readonly InternalComboItem Nobody = new(-1, "Пусто");

    private readonly StaticContainerHandler _command1 = null!;
    private readonly StaticContainerHandler _command2 = null!;
    private readonly DisposableList _disposable = [];
    private ExplorerFacade _facade = null!;
    private IClientLogicContext _context = null!;
    private List<InternalComboItem> _units = [];
    private List<InternalComboItem> _mobs = [];

    [Inject]
    public void Inject(ExplorerFacade facade, IClientLogicContext context)
    {
        _facade = facade;
        _context = context;
    }

    /// <summary>Builds the choices and binds the drop-downs; calling it again replaces the bindings.</summary>
    public void Init()
    {
        _units = [Nobody, .. _context.Static.UnitsStatic.Units.Values.Select(unit => new InternalComboItem(unit.Id, unit.Title ?? ""))];
        _mobs = [Nobody, .. _context.Static.ExplorerStatic.Mobs.Values.Select(mob => new InternalComboItem(mob.Id, mob.Title ?? ""))];
        _command1.SetData(AllySlots, (slot, row) => Bind(row, _units, id => _context.Commands.SetBattleUnit(id, slot)));
        _command2.SetData(EnemySlots, (slot, row) => Bind(row, _mobs, id => _context.Commands.AddMob(id, slot)));
    }

    /// <summary>
    /// The command works with or without a battle, as the maximum comes from the settings; only the
    /// refresh of the battle interface needs one.
    /// </summary>
    public void FullMana()
    {
        _context.Commands.SetScorerValue(_context.State.ScorersState.ManaIdStatic, _context.Static.SettingsStatic.PlayerSettings!.ManaMax);
        if (_facade.BattleData != null)
        {
            // The ability buttons compare the mana only when a turn begins.
            IIC.Get<IUIController>().UpdateForBattleTurn();
        }
    }

    /// <summary>
    /// The null check on the facade covers an enabling that comes before the injection. Without a
    /// battle nothing is subscribed.
    /// </summary>
    protected override void OnEnabled()
    {
        if (_facade?.BattleData is { } data)
        {
            Follow(data);
        }
    }

    /// <summary>
    /// Changes missed while disabled do no harm, since the next enabling subscribes anew and
    /// redraws both rows from the data.
    /// </summary>
    protected override void OnDisabled() => _disposable.Dispose();

    /// <summary>
    /// Sets the row's choice handler once; later redraws go through ShowMember alone and leave it
    /// in place. The row starts with nobody chosen and its buttons disabled.
    /// </summary>
    private void Bind(IInitItemView row, List<InternalComboItem> choices, Action<int> onChosen)
    {
        row.GetItemComponent<InternalComboBox>().Init(onChosen);
        ShowMember(row, choices, null, null);
    }

    // Subscribes anew after every change, because a wave brings other mobs.
    private void Follow(IBattleData data)
    {
        // This list belongs to the present wave only. When the value of Mobs changes, the
        // subscriptions below still hang on the old list, so Follow has to run again.
        var mobs = data.Mobs.Value.Mobs;
        // The old subscriptions must go before new ones are added. Otherwise every call would
        // leave another set behind, and one change would run Follow several times.
        _disposable.Dispose();
        _disposable.Add(data.Units.Changes.Subscribe(_ => Follow(data)));
        _disposable.Add(data.Mobs.SubscribeToChanges(_ => Follow(data)));
        _disposable.Add(mobs.Changes.Subscribe(_ => Follow(data)));
        foreach (var health in data.Units.Select(unit => unit.CurrentHp).Concat(mobs.Select(mob => mob.CurrentHp)))
        {
            // The rows show who stands, not how much health is left, so only a fall to zero
            // matters: going from 40 to 25 is ignored, going from 25 to 0 redraws and frees the
            // slot.
            _disposable.Add(health.SubscribeToChanges(left =>
            {
                if (left <= 0)
                {
                    Follow(data);
                }
            }));
        }

        UpdateBattleData(data);
        UpdateMobs(data);
    }

    // The fallen stay in the battle's data, but their slots are free.
    private void UpdateBattleData(IBattleData data) => _command1.SetData(AllySlots, (slot, row) =>
    {
        // The slot is known only to the player's state, the health only to the battle, so the two
        // are joined by id. With no unit in the slot the id is null, no member matches, and the
        // row shows nobody.
        var unit = _context.State.UnitsState.Units.FirstOrDefault(one => one.ExplorerPosition.Value == slot);
        var member = data.Units.FirstOrDefault(one => one.Id == unit?.Id && one.CurrentHp.Value > 0);
        ShowMember(row, _units, member?.Id, member?.Id);
    });

    private void UpdateMobs(IBattleData data) => _command2.SetData(EnemySlots, (slot, row) =>
    {
        // A mob carries its slot itself. Its static id finds the entry in the drop-down, while its
        // own id tells SetHp which mob is meant.
        var mob = data.Mobs.Value.Mobs.FirstOrDefault(one => one.Position == slot && one.CurrentHp.Value > 0);
        ShowMember(row, _mobs, mob?.StaticData.Id, mob?.Id);
    });

    // The first button fills the member's health, the second leaves it one point.
    private void ShowMember(IInitItemView row, List<InternalComboItem> choices, int? staticId, int? memberId)
    {
        // A null static id falls back to -1, the id of Nobody, and so selects position 0.
        row.GetItemComponent<InternalComboBox>().Refresh(choices, choices.FindIndex(choice => choice.Id == (staticId ?? Nobody.Id)));
        var buttons = row.GetItemComponent<ButtonsContainer>();
        // The first button is position 0 and passes true, the second is position 1 and passes
        // false. Without a member there is no handler, and the buttons are disabled as well.
        buttons.InitArray(memberId is { } id ? position => _context.Commands.SetHp(id, hp: position == 0) : null);
        buttons.SetInteractable(memberId != null);
    }
}
