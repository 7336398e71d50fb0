/*
 * Gives the unit a familiar module that plans its own run for the special ability.
 * PrepareForUseAbility replaces the melee parameters it was given with those from RunInTo, and the
 * base class carries on with them; other abilities keep theirs.
 */
using Base;
using Client.Scenes;
using CoreGameplay;

namespace Client.Personages;

/// <summary>A unit whose familiar runs to the foe alone.</summary>
public sealed class GraceLogic : AbstractUnit
{
    public override void Initialize(object data, int mode)
    {
        modules.Register<IFamiliarModule, GraceFamiliarModule>();
        base.Initialize(data, mode);
    }
}

public sealed class GraceFamiliarModule : FamiliarModule
{
    private const string SpecialAbilityId = "abl_Grace_special";

    public GraceFamiliarModule(IObservableValue<bool> hasFamiliar, ModuleContainer modules)
        : base(hasFamiliar, modules)
    {
    }

    public GraceFamiliarModule(IObservableValue<bool> hasFamiliar, ModuleContainer modules, PersonageState defaultState)
        : base(hasFamiliar, modules, defaultState)
    {
    }

    public GraceFamiliarModule(bool familiarUnlock, ModuleContainer modules)
        : base(familiarUnlock, modules)
    {
    }

    /// <summary>
    /// When RunInTo returns null, the special ability also falls back to the given parameters.
    /// </summary>
    public override void PrepareForUseAbility(int mainTarget, string id, MeleeParameters? meleeParameters) =>
        base.PrepareForUseAbility(mainTarget, id, id == SpecialAbilityId ? RunInTo(mainTarget) ?? meleeParameters : meleeParameters);

    /// <summary>Aims at the place where the unit would stand to strike the mob; null when the mob is gone.</summary>
    private MeleeParameters? RunInTo(int mobId)
    {
        var mob = IIC.Get<IEnemyControl>().CurrentTeam.FirstOrDefault(one => one.GetModule<IParametersModule>()?.Id == mobId);
        if (mob?.GetModule<IBattleModule>()?.GettingHitPoint is not { } hitPoint || modules.Get<IBattleModule>()?.AttackPoint is not { } attackPoint)
        {
            return null;
        }

        var unitView = modules.Require<IViewModule>();
        var mobView = mob.RequireModule<IViewModule>();
        var target = unitView.WorldViewPosition;
        // Shifts the view by the gap between the two points, so that the attack point lands on the
        // hit point. With the view at x = -4, the attack point at -2 and the hit point at 5, the
        // target is -4 + 7 = 3.
        target.X += hitPoint.Position.X - attackPoint.Position.X;
        target.Y = mobView.WorldViewPosition.Y;
        // Both positions are in the root's local space, hence the conversion of the target. One
        // order above the mob puts the familiar in front of it.
        return new MeleeParameters
        {
            SourcePosition = unitView.ViewPosition,
            SourceSortingLayer = unitView.SortingLayer,
            SourceSortingOrder = 0,
            TargetPosition = unitView.InverseTransformPoint(target),
            TargetSortingLayer = mobView.SortingLayer,
            TargetSortingOrder = mobView.SortingOrder + 1,
        };
    }
}
