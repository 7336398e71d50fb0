using RiziVuder.Logic;
using TurnBasedLogic.Core;

namespace Simulation.Battles;

/// <summary>Plays the running battle on by the real rules, then takes everything back.</summary>
/// <param name="context">A sandbox that follows the real state.</param>
/// <param name="environment">The sandbox's own: looking ahead must not draw the real game's random numbers.</param>
public sealed class BattleSandbox(EmulateContext context, HostEnvironment environment)
{
    private readonly Battlefield _field = new(context.Accessors, context.Logics, command => command(context.Commands), environment.Random);

    /// <summary>Runs <paramref name="play"/> on a copy of the battle, with luck and foes that choose their targets.</summary>
    public T Try<T>(Battlefield real, Func<Battlefield, T> play) => Run(real, play, isRandom: true);

    /// <summary>Runs <paramref name="play"/> as the game's own previews run: without anything that depends on chance.</summary>
    public T Preview<T>(Battlefield real, Func<Battlefield, T> play) => Run(real, play, isRandom: false);

    private T Run<T>(Battlefield real, Func<Battlefield, T> play, bool isRandom)
    {
        environment.HasRandomPreviews = isRandom;

        // Keeps the moves out of the player's log.
        context.Accessors.LogAccessor.State.IsBlock = true;

        // Else the player would foresee what the saved seed draws.
        context.Accessors.SettingsAccessor.State.RandomState = environment.Random.Next();
        _field.Continue(real);
        var result = play(_field);
        context.BackState();
        return result;
    }
}
