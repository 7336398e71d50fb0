using System.Text.RegularExpressions;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace ContentBuilder.Design.Rules;

internal static partial class StoryRules
{
    public static void Check(DesignRules rules)
    {
        foreach (var (id, scene) in rules.Data.CutScenesStatic.CutScenes)
        {
            var check = rules.Of("cutscenes", id);
            foreach (var lesson in scene.Frames.Values.Select(frame => frame.Data).Where(frame => frame?.TemplateLabel == CutSceneType.Tutorial).Cast<ICutSceneTutorial>())
            {
                check.Must(lesson.SpeakerPosition != SpeakerPositionType.None, "frames", "a lesson without a speaker position shows no text");
                check.Must(string.IsNullOrEmpty(lesson.ControlId) || KnownControl().IsMatch(lesson.ControlId), "frames", $"unknown control '{lesson.ControlId}'");
            }
        }
    }

    // The ids of the ControlId components in the templates, and of the controls that scenes register. Foes count from position 1.
    [GeneratedRegex("^tutor_(go|keeper|rubble|energy|mana|order|base_attack_[1-3]|foe_[a-z_]+|spec_attack|change_attack|ulta_attack|transport_slot|travellers|wishes|unit|abilities|step|pay)$")]
    private static partial Regex KnownControl();
}
