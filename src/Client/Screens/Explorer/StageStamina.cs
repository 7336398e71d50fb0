/*
 * Looks a stage's stamina up among its scorer values; a stage or scorer without an entry counts as
 * 0.
 */
using RiziVuder.Logic.State;

namespace Client.Screens.Explorer;

/// <summary>Stamina is a scorer of each stage.</summary>
internal static class StageStamina
{
    public static int GetStamina(this IExplorerStateClient explorer, int stageId, IScorersStateClient scorers) =>
        (int)(explorer.Stages.GetValueOrDefault(stageId)?.Values.GetValueOrDefault(scorers.StaminaIdStatic) ?? 0);
}
