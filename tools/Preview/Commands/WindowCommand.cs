/*
 * Finds a window model by name and, if asked, one of its public methods, then opens the window in
 * a running game. The model's type is known only at run time, so Run closes the generic Open over
 * it by reflection. All names are checked before the game starts, so a mistake is answered at once
 * with a list of what exists.
 */
using System.Globalization;
using System.Reflection;
using Client.Framework.Windows;
using Client.Screens;
using Harness;

namespace Preview.Commands;

/// <summary>Opens a window by the name of its model, over the hall, with the chosen player's data.</summary>
internal sealed class WindowCommand : IPreviewCommand
{
    public string Name => "window";

    public string Usage => "MODEL [METHOD [ARGUMENT]...] [--time SECONDS]: METHOD gives the model its data, as in UnitsManagmentModel SetData 1901";

    public int Run(PreviewArguments arguments)
    {
        var models = new ViewPaths().Paths.Keys.ToList();
        if (models.Find(model => model.Name == arguments.Words.ElementAtOrDefault(0)) is not { } chosen)
        {
            Console.Error.WriteLine("The models are: " + string.Join(", ", models.Select(model => model.Name).Order()));
            return 1;
        }

        var values = arguments.Words.Skip(2).ToList();
        var methods = chosen.GetMethods(BindingFlags.Public | BindingFlags.Instance).Where(TakesPlainValues).ToList();
        // Overloads are told apart by the number of arguments alone: "SetData 1901" needs a
        // SetData with one parameter.
        var method = methods.Find(method => method.Name == arguments.Words.ElementAtOrDefault(1) && method.GetParameters().Length == values.Count);
        if (method == null && arguments.Words.Count > 1)
        {
            Console.Error.WriteLine($"{chosen.Name} has: " + string.Join(", ", methods.Select(Describe)));
            return 1;
        }

        using var game = arguments.StartGame();
        var open = typeof(WindowCommand).GetMethod(nameof(Open), BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(chosen);
        // Each text is turned into the type of the parameter at the same position; text that does
        // not fit makes Parse throw.
        var parsed = method?.GetParameters().Zip(values, (parameter, text) => Parse(text, parameter.ParameterType)).ToArray();
        game.Loop.Enter(() => open.Invoke(null, [game, method, parsed]));
        game.Run(arguments.Number("time", 2));
        PreviewStage.Save(game, arguments.Output);
        return 0;
    }

    /// <summary>
    /// The model gets its data in the callback given to Show; without a method the callback does
    /// nothing.
    /// </summary>
    private static void Open<T>(OffscreenGame game, MethodInfo? setData, object[]? values)
        where T : class, IWindowViewModel, new() =>
        game.Services.Resolve<IGuiService>().GetData<T>().Show(model => setData?.Invoke(model, values), skipLogic: true);

    /// <summary>
    /// Numbers, texts and enums are IConvertible and can be typed as words, while lists and other
    /// objects cannot. Property setters also return void, and IsSpecialName keeps them out.
    /// </summary>
    private static bool TakesPlainValues(MethodInfo method) =>
        !method.IsSpecialName && method.ReturnType == typeof(void)
        && method.GetParameters().All(parameter => parameter.ParameterType.IsAssignableTo(typeof(IConvertible)));

    /// <summary>
    /// Convert.ChangeType cannot make an enum from its name, so enums are parsed separately, in any
    /// case of letters.
    /// </summary>
    private static object Parse(string text, Type type) =>
        type.IsEnum ? Enum.Parse(type, text, ignoreCase: true) : Convert.ChangeType(text, type, CultureInfo.InvariantCulture);

    private static string Describe(MethodInfo method) => $"{method.Name}({string.Join(", ", method.GetParameters().Select(parameter => parameter.Name))})";
}
