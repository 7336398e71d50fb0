/*
 * Holds the one shared set of cheat objects, grouped under the labels that the cheat window shows
 * as buttons. Create is the only way to build it and must run before the window reads it.
 * CheatsWidget watches Instance to learn that the cheats are ready, and clears it when destroyed.
 */
using Client.Explorer;
using Client.Framework.Windows;
using Client.Services;
using RiziVuder.Logic;

namespace Client.DevTools;

/// <summary>The cheat objects by category. Every public method without a result becomes a line of the cheat window.</summary>
public sealed class CheatModel
{
    /// <summary>
    /// The dictionary keeps the order of insertion, so this is the order of the buttons, and the
    /// first entry is the one the window opens with. Building SendLogLogic here also starts its
    /// recording of messages.
    /// </summary>
    private CheatModel(IClientLogicContext context, SlackMessenger slack, ExplorerFacade explorer, ITransactionService transactions, IGuiService gui) =>
        Objects = new OrderedDictionary<string, IReadOnlyList<object>>
        {
            ["Техническая"] = [new SendLogLogic(slack)],
            ["Эксплор"] = [new ExplorerCheatLogic(transactions, explorer, context)],
            ["Мета"] = [new MetaCheatLogic(context, gui)],
            ["Tobrin debugging"] = [context.Commands, new KordumlCheatLogic(context, transactions, explorer)],
        };

    public static CheatModel? Instance { get; private set; }

    public IReadOnlyDictionary<string, IReadOnlyList<object>> Objects { get; }

    public static CheatModel Create(IClientLogicContext model, SlackMessenger slack, ExplorerFacade explorer, ITransactionService transactions, IGuiService gui) =>
        Instance = new CheatModel(model, slack, explorer, transactions, gui);

    public static void Clear() => Instance = null;
}
