/*
 * Builds the template of each unit and mob in the static data and compares its attacks with the
 * abilities that the design gives to that character. CheckAttack follows the events of one attack
 * to the clip, objects and sounds they name. A second test creates the effects that are looked up
 * by name. Both go through Create, which asks the resource service of a running offscreen game, so
 * a missing template fails with its name.
 */
using Client.Framework.Resources;
using Client.Personages;
using Engine.Animation;
using Engine.Objects;
using Harness;
using RiziVuder;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Tests.Personages;

/// <summary>The generated character templates against what the modules expect of them.</summary>
public sealed class CharacterTemplateTests : IDisposable
{
    private readonly OffscreenGame _game = OffscreenGame.Start(new(NamedPlayer.Late));

    private IStaticData Design => _game.Logic.Static;

    [Fact]
    public void EveryCharacterHasTheClipsObjectsAndSoundsThatItsAbilitiesUse()
    {
        var units = Design.UnitsStatic.Units.Values.Select(unit => (Art: unit.OrvanId, Abilities: AbilitiesOf(owner => owner.UnitId == unit.Id)));
        var mobs = Design.ExplorerStatic.Mobs.Values.Select(mob => (Art: mob.OrvanId, Abilities: AbilitiesOf(owner => owner.MobId == mob.Id)));

        Assert.All(units.Concat(mobs), character =>
        {
            var data = Create(ResourceUtility.BuildId(character.Art, ResourceType.Sprite)).Get<PersonageData>()!;
            // The two data types each have their own attack list, so the cast decides which is
            // read; data of a third type would fail here.
            var attacks = (data as UnitData)?.Abilitys ?? ((MobData)data).Abilitys;
            // Abilities may share an id, but the template must hold one attack for it: abilities
            // a, b, a match attacks b, a, while attacks a, a, b fail.
            Assert.Equal(character.Abilities.Select(ability => ability.OrvanId).Distinct().Order(), attacks.Select(attack => attack.Id).Order());
            foreach (var attack in attacks)
            {
                // Where several abilities share the id, the first one decides whether the attack
                // counts as a heal.
                CheckAttack(data, attack, character.Abilities.First(ability => ability.OrvanId == attack.Id));
            }
        });
    }

    [Fact]
    public void EveryEffectThatIsLoadedByNameHasAParticleSystemAtItsRoot()
    {
        string[] fixedNames = ["fx_Heal", "fx_Dodge", "fx_Death_Unit", "fx_Death_Mob", "fx_Death_Boss", "fx_FamiliarToChibi", "fx_FamiliarFromChibi"];
        // The Add status uses the buff's default resource name and the other statuses its
        // additional one; None has no effect to load.
        var buffNames = Design.BattleStatic.Buffs.Values.SelectMany(buff => buff.FxStatuses.Values.Where(status => status != FxStatusType.None)
            .Select(status => ResourceUtility.BuildId(buff.OrvanId, status == FxStatusType.Add ? ResourceType.Default : ResourceType.BuffAditional)));

        Assert.All(fixedNames.Concat(buffNames), name => Assert.NotNull(Create(name).Get<ParticleSystem>()));
    }

    public void Dispose() => _game.Dispose();

    private static void CheckAttack(PersonageData data, PersonageData.AttackData attack, IAbility ability)
    {
        var clip = data.OrvanAnimator.Clips[attack.Events.Clip];
        // Turns names such as "PlayAudio|slash" into parameters grouped by event type. A lookup
        // gives an empty group for a type that does not occur, so the checks below need no test
        // for its presence.
        var events = attack.Events.Events.Select(moment => AbstractPersonage.GetEventData(moment.Name)).ToLookup(one => (AnimationEventType)one.Index, one => one.Param);
        Assert.Equal(attack.Animate.Name, clip.Name);
        Assert.All(events[AnimationEventType.PlayPS], id => Assert.Contains(id, data.ObjectById));
        Assert.All(events[AnimationEventType.PlayAudio], id => Assert.Contains(data.AudioDefinitions, sound => sound.Id == id));
        // Only an ability that heals may go without a sound event.
        Assert.True(events[AnimationEventType.PlayAudio].Any() || ability.Influence.Values.Contains(InfluenceType.Heal), $"{attack.Id} is silent");

        // Without the way-back clip the attacker would slide home in its waiting pose.
        if (events[AnimationEventType.StartMove].Any() && data.Object.Get<BlacksmithLogic>() == null)
        {
            Assert.True(clip.Next == "back", $"{attack.Id} runs to its target, but its clip does not lead back");
        }
    }

    /// <summary>
    /// Abilities without an id or parameters are left out before the owner is asked for, so isOwner
    /// never receives null.
    /// </summary>
    private List<IAbility> AbilitiesOf(Func<IAbilityParam, bool> isOwner) =>
        [.. Design.UnitsStatic.Abilities.Values.Where(ability => ability is { OrvanId: not null, Params: { } owner } && isOwner(owner))];

    private SceneObject Create(string name)
    {
        SceneObject? made = null;
        _game.Loop.Enter(() => made = _game.Services.Resolve<IResourceService>().GetSync<SceneObject>(name));
        return made ?? throw new FileNotFoundException($"There is no template '{name}'");
    }
}
