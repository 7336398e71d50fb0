using System.Numerics;
using Client.Explorer;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Models;
using Client.Screens.Units;
using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Logic.Static;

namespace Client.Screens.Explorer;

/// <summary>What the panels of a character on the stage and in battle share: head, health, experience, abilities and perks.</summary>
public abstract class BaseUnitPanel : BaseElement
{
    private const float ScreenMargin = 16;

    private readonly StaticContainerHandler _abilities = null!;
    private readonly StaticContainerHandler? _mobAbilities = null;
    private readonly StaticContainerHandler _perks = null!;
    private readonly UnitStaticView _staticView = new();
    private readonly UnitClassStaticView _classView = new();
    private readonly StatViewComponent _statStamina = null!;
    private readonly SceneObject _container = null!;
    private readonly Image _old = null!;
    private readonly Image _current = null!;
    private readonly LogicTextComponent _levelCount = null!;
    private IUnitsModel _units = null!;

    /// <summary>The side of the character on which the panel opens, if there is room.</summary>
    protected Place Side { get; set; } = Place.Right;

    [Inject]
    public void Init(IUnitsModel units) => _units = units;

    /// <summary>Places the filled panel beside the pivot and keeps it on the screen.</summary>
    public void UpdatePosition(RectTransform pivot)
    {
        var rect = (RectTransform)Transform;
        var canvas = Object.GetInParents<UiCanvas>()!.Root;
        var place = Side;
        UiCanvas.RebuildLayout(rect);
        PlacementUtility.SetPosition(rect, pivot, canvas, new UpdatePlacementData(Vector2.Zero, Side), mirrored => place = mirrored);
        PlacementUtility.CorrectPosition(rect, canvas, place, tail: null, ScreenMargin);
    }

    /// <summary>Shows the experience gained since the start of the run; hides it without <paramref name="old"/>.</summary>
    public void SetExp(ExpData? old, int unitId)
    {
        _container.SetActive(old != null);
        if (old == null)
        {
            return;
        }

        var unit = _units.Get(unitId).Data!;
        var current = new ExpData(unit.Exp.Value, unit.Level.Value);
        _levelCount.SetArgs(current.Level, Handler.UnitStatic.UnitLevels.Count);
        _current.FillAmount = GetFill(current);
        _old.Object.SetActive(old.Level == current.Level);
        _old.FillAmount = GetFill(old);
    }

    /// <param name="memberId">The mob's id in the battle, whose own buffs count in the numbers.</param>
    public void SetAbilities(int staticId, bool isUnit, int? memberId = null)
    {
        var target = memberId ?? staticId;
        var list = isUnit ? _abilities : _mobAbilities ?? _abilities;
        _abilities.Object.SetActive(list == _abilities);
        _mobAbilities?.Object.SetActive(list == _mobAbilities);
        var ids = isUnit ? _units.GetUnitAbilities(staticId, needNoVisability: false) : Handler.GetMobAbilities(staticId);
        list.SetData(ids, (abilityId, item) =>
        {
            var view = item.GetItemComponent<AbilityItemView>();
            if (isUnit)
            {
                view.SetUnitData(staticId, abilityId);
            }
            else
            {
                view.SetMobData(target, abilityId);
            }

            item.GetItemComponent<ButtonTooltipCreator>().SetData<AbilityTooltip, AbilityTooltip.Data>(new(target, abilityId));
        });
    }

    public void SetPerks(int unitId)
    {
        _perks.Object.SetActive(true);
        _perks.SetData(_units.Get(unitId).GetPerks(), (perkId, item) => item.GetItemComponent<PerkItemView>().SetData(unitId, perkId));
    }

    protected void ShowUnit(IUnit unit, ExpData? old, float health, float maxHealth)
    {
        SetExp(old, unit.Id);
        _staticView.SetData(unit);
        ShowHead(unit.ClassId, health, maxHealth);
        SetAbilities(unit.Id, isUnit: true);
        SetPerks(unit.Id);
    }

    protected void ShowMob(IMob mob, int memberId, float health, float maxHealth)
    {
        SetExp(null, 0);
        ShowHead(mob.ClassId, health, maxHealth);
        SetAbilities(mob.Id, isUnit: false, memberId);
        _perks.Object.SetActive(false);
    }

    // Whole numbers, as on the bar and in the damage numbers.
    protected void ShowHealth(float health, float maxHealth) => _statStamina.SetValue($"{(int)health} / {(int)maxHealth}");

    private void ShowHead(int classId, float health, float maxHealth)
    {
        _classView.SetData(Handler.Classes[classId]);
        ShowHealth(health, maxHealth);
    }

    // The last level has no next one to reach, so its bar is full.
    private float GetFill(ExpData progress) => Handler.UnitStatic.UnitLevels.Values.FirstOrDefault(level => level.Level == progress.Level + 1) is { } next
        ? Math.Clamp((float)progress.Exp / next.ExpMin, 0, 1)
        : 1;
}
