/*
 * Indexes a character's abilities by id, so that the animators can check for a trigger or clip
 * before they play one.
 */
using Client.Framework.App;

namespace Client.Personages;

/// <summary>A character's ability animations by their id.</summary>
internal sealed class AttackTable
{
    private readonly Dictionary<string, PersonageData.AttackData> _attacks = [];

    public AttackTable(IEnumerable<PersonageData.AttackData> attacks, string owner)
    {
        foreach (var attack in attacks)
        {
            // The first entry with an id wins; a later duplicate is reported and left out.
            if (!_attacks.TryAdd(attack.Id, attack))
            {
                ErrorUtility.Error($"[{owner}] has two animations for the ability [{attack.Id}]", LogSystemType.Default);
            }
        }
    }

    public bool HasTrigger(string? id) => id != null && GetTrigger(id) != "";

    public string GetTrigger(string id) => _attacks.GetValueOrDefault(id)?.Animate.Name ?? "";

    public AnimationEventDefinition? GetEvents(string id) => _attacks.GetValueOrDefault(id)?.Events;

    /// <summary>
    /// Clip 0 is valid, being an index; NoClip, which is -1, and an unknown id both give false.
    /// </summary>
    public bool HasClip(string id) => GetEvents(id) is { Clip: >= 0 };
}
