namespace Client.Framework.Windows;

/// <summary>The table of all windows.</summary>
public interface IViewPaths
{
    /// <summary>The template path of each id type.</summary>
    IReadOnlyDictionary<Type, string> Paths { get; }

    /// <summary>The id type of each model type.</summary>
    IReadOnlyDictionary<Type, Type> Ids { get; }

    /// <summary>The persistent window at the bottom of the stack: showing it empties the stack.</summary>
    Type RootWindow { get; }

    /// <summary>The window whose closing never sends an activation.</summary>
    Type CheatWindow { get; }
}
