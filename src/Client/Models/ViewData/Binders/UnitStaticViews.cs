/*
 * Copies design records of units, classes, mobs, abilities, perks, buffs, battle parameters,
 * rarities and equipment into widgets. The views derived from StaticView hand title, description
 * and art id to its helpers and then fill their own widgets; the rarity and equipment views write
 * theirs directly. The views hold no subscriptions, so call SetData again to show another record.
 * A record property declared non-nullable is still null until the first SetData.
 */
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Engine.Canvas;
using Engine.Objects;
using RiziVuder.Data;
using RiziVuder.Logic.Static;
using Systems.ViewElements;

namespace Client.Models;

public sealed class UnitStaticView : StaticView
{
    private readonly BaseLocaleElement? _intro = null;
    private readonly BaseLocaleElement? _familiarTitle = null;
    private readonly BaseLocaleElement? _familiarDescription = null;
    private readonly Image? _pinup = null;
    private readonly Image? _familiar = null;
    private readonly Image? _familiarSilhouette = null;
    private readonly ResourceType _pinupType = ResourceType.Pinap;
    private readonly ResourceType _familiarType = ResourceType.Familiar;

    public IUnit Data { get; set; } = null!;

    public void SetData(IUnit unit)
    {
        Data = unit;
        Show(unit.Title, unit.Description, unit.OrvanId);
        ItemViewUtility.SetValue(_intro, unit.Intro);
        // The same art id serves the icon, the pin-up and both familiar pictures; the resource
        // type beside it tells them apart.
        ItemViewUtility.SetValue(_pinup, unit.OrvanId, _pinupType);
        ItemViewUtility.SetValue(_familiarTitle, unit.FamiliarTitle);
        ItemViewUtility.SetValue(_familiarDescription, unit.FamiliarDescription);
        // The familiar's texts above are set for every unit, but its pictures are requested only
        // when the unit has a familiar.
        if (unit.HasFamiliar)
        {
            ItemViewUtility.SetValue(_familiar, unit.OrvanId, _familiarType);
            ItemViewUtility.SetValue(_familiarSilhouette, unit.OrvanId, ResourceType.FamiliarSiluet);
        }
    }
}

public sealed class UnitClassStaticView : StaticView
{
    public IUnitClass Value { get; set; } = null!;

    public void SetData(IUnitClass unitClass)
    {
        Value = unitClass;
        Show(unitClass.Title, unitClass.Description, unitClass.IconOrvanId);
    }
}

public sealed class MobStaticView : StaticView
{
    private readonly Image? _pinup = null;
    private readonly ResourceType _pinupType = ResourceType.Pinap;

    public void SetData(IMob mob)
    {
        // A mob passes no description; ShowTexts turns the null into "", so a description widget
        // is given an empty text.
        Show(mob.Title, null, mob.OrvanId);
        ItemViewUtility.SetValue(_pinup, mob.OrvanId, _pinupType);
    }
}

public sealed class AbilityStaticView : StaticView
{
    private readonly BaseLocaleElement? _mode = null;

    public IAbility Static { get; set; } = null!;

    public void SetData(IAbility ability)
    {
        Static = ability;
        Show(ability.Title, ability.Description, ability.OrvanId);
        // Missing parameters count as the mode None, so both cases hide the label and skip the
        // text lookup.
        var mode = ability.Params?.Mode ?? AbilityType.None;
        // Set in both directions, because a view that showed an ability without a mode must bring
        // the label back for the next one that has a mode.
        _mode?.Object.SetActive(mode != AbilityType.None);
        if (mode != AbilityType.None)
        {
            _mode?.SetLabel(HardCodeIds.GetTextId(mode));
        }
    }
}

public sealed class PerkStaticView : StaticView
{
    public void SetData(IPerk perk) => Show(perk.Title, perk.Description, perk.OrvanId);
}

public sealed class BuffStaticView : StaticView
{
    public void SetData(IBuff buff, int charges)
    {
        // The charges travel as a second title argument: a buff with 3 charges gives the title
        // widget the pair of title and 3. Show takes a title alone, so the texts and the icon are
        // set separately here.
        ShowTexts(buff.Description, buff.Title, charges);
        ShowIcon(buff.OrvanId);
    }
}

public sealed class BattleParamStaticView : StaticView
{
    public IBattleParam? BattleParam { get; set; }

    public void SetData(IBattleParam? param)
    {
        BattleParam = param;
        // A null parameter is stored in the property, but the widgets are not written.
        if (param != null)
        {
            Show(param.Title, param.Description, param.OrvanId);
        }
    }
}

public sealed class RarityStaticView
{
    private readonly BaseLocaleElement? _description = null;
    private readonly BaseLocaleElement? _changesDescription = null;
    private readonly BaseLocaleElement? _neededStars = null;
    private readonly BaseLocaleElement? _currentStars = null;
    private readonly BaseLocaleElement? _charges = null;
    private readonly SimpleStarsComponent? _stars = null;
    private readonly SimpleStarsComponent? _restrictionStars = null;

    public IRarity Data { get; set; } = null!;

    public void SetData(IRarity rarity)
    {
        Data = rarity;
        ItemViewUtility.SetValue(_description, rarity.Description);
        ItemViewUtility.SetValue(_changesDescription, rarity.ChangesDescription);
        ItemViewUtility.SetValue(_neededStars, rarity.UpgradeRestriction);
        // Shown one higher than stored, so Stars 0 reads as 1. The upgrade restriction above is
        // shown unchanged.
        ItemViewUtility.SetValue(_currentStars, rarity.Stars + 1);
        // This row follows the colour and not Stars: Color 2 passes 3 to the component.
        _stars?.SetData(rarity.Color + 1);
        _restrictionStars?.SetData(rarity.UpgradeRestriction);
        ItemViewUtility.SetValue(_charges, rarity.Charges);
    }
}

/// <summary>
/// Unlike the other views here it is itself a component, and it shows the slot, stars and stats
/// without title, description or icon.
/// </summary>
public sealed class EquipmentStaticView : Component
{
    private readonly TextLabel? _slot = null;
    private readonly TextLabel? _stars = null;
    private readonly TextLabel? _strength = null;
    private readonly TextLabel? _hpMax = null;
    private readonly TextLabel? _initiative = null;

    public IEquipment Equipment { get; set; } = null!;

    public void SetData(IEquipment equipment)
    {
        Equipment = equipment;
        ItemViewUtility.SetValue(_slot, equipment.Slot);
        ItemViewUtility.SetValue(_stars, equipment.Stars);
        ItemViewUtility.SetValue(_strength, equipment.Strength);
        ItemViewUtility.SetValue(_hpMax, equipment.HpMax);
        ItemViewUtility.SetValue(_initiative, equipment.Initiative);
    }
}
