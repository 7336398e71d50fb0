using TurnBasedLogic.Core;

namespace RiziVuder.Data;

internal static class FrameActions
{
    /// <summary>Runs every action and logs those that throw. A frame's view updates come last and must not be lost to a failing client executor.</summary>
    public static void RunAll(List<Action> actions)
    {
        foreach (var action in actions)
        {
            try
            {
                action();
            }
            catch (Exception failure)
            {
                Logger.ErrorImmediately($"Error apply change {failure.Message}. stackTrace: \n {failure.StackTrace}");
            }
        }
    }
}
