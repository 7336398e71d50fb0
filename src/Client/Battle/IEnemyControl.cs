using System.Numerics;
using Client.Battle;
using Client.Personages;
using Engine.Objects;
using RiziVuder.Logic.Static;

namespace CoreGameplay;

/// <summary>The mobs on the battlefield and their formation.</summary>
public interface IEnemyControl
{
    /// <summary>The live list; a beaten mob stays in it until it has faded.</summary>
    IReadOnlyList<AbstractMob> CurrentTeam { get; }

    /// <summary>The formation, parent of all mobs; null outside a battle.</summary>
    Transform? Container { get; }

    /// <summary>The world position of the marker that offers the whole wave as one target.</summary>
    Vector3 Center { get; }

    /// <summary>Registers the wave as a tutorial control.</summary>
    void Initialize();

    /// <summary>Creates the formation and the first wave of a battle.</summary>
    void Initialize(IEnumerable<IMobBattleData> mobs, string? aiFormationId);

    /// <summary>Creates the figures of the next wave while the player thinks, so that its arrival costs no late frame.</summary>
    void Prepare(IReadOnlyList<IMob> nextWave);

    AbstractMob Add(IMobBattleData mobMetaData, bool setBattleMode);

    /// <summary>Takes the mob out of the list without destroying it.</summary>
    void Remove(int id);

    /// <summary>Destroys the mobs and the formation.</summary>
    void RemoveAll();

    void Hide(bool value);

    /// <summary>Shows or hides the marker that offers the whole wave as one target.</summary>
    void AOESelection(bool state, Action? tapCallback = null);
}
