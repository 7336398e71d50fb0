/*
 * Hands the shared categories to the cheat window, which requires that CheatModel.Create has run.
 */
using Client.Framework.Windows;

namespace Client.DevTools;

public sealed class CheatViewModel : BaseWindowModel<CheatViewModel>
{
    public IReadOnlyDictionary<string, IReadOnlyList<object>> Objects => CheatModel.Instance!.Objects;
}
