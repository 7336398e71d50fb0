/*
 * Looks up the sound handler anew on each call to Play, and stays silent if the component is not
 * injected yet or a lookup returns null.
 */
using Client.Framework.App;
using Client.Models;
using Engine.Objects;
using Systems.Contracts;

namespace Client.Framework.Widgets;

/// <summary>Plays a sound when a template event calls <see cref="Play"/>.</summary>
public sealed class LogicAudioComponent : Component, IInjecteble
{
    private readonly string _soundId = "";
    private IElementsManager? _elements;

    [Inject]
    public void Init(IElementsManager elements) => _elements = elements;

    public void Play() => _elements?.GetDiObject<InjectionContainer>()?.Resolve<ViewDataHandler>()?.PlaySound(_soundId);
}
