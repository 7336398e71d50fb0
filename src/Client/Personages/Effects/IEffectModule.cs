using Engine.Objects;

namespace Client.Personages;

/// <summary>Plays a character's effects and sounds.</summary>
public interface IEffectModule
{
    /// <summary>True while an effect started by an auto-play event runs; the end of a turn waits for it.</summary>
    bool Active { get; }

    /// <summary>Acts on one animation event.</summary>
    void Play(string data);

    /// <summary>Starts an effect by its template name, or stops a looping one. A loop started twice must be stopped twice.</summary>
    void Play(string orvanId, bool state, bool loop);

    /// <summary>Shows or ends an effect object that was made elsewhere, and destroys it when it is over.</summary>
    void Play(string orvanId, SceneObject fx, bool state);

    /// <summary>Starts decoding the character's figures and effects, so that no frame of its turn waits for their pictures.</summary>
    void Prepare();

    void PlayHeal();

    void PlayDodge();

    void StopLoopEffect();

    void ResetActive();
}
