using Base;

namespace Client.Battle;

/// <summary>A wave of mobs; <see cref="CountWave"/> counts from 1.</summary>
public readonly record struct CurrentWave(int CountWave, IObservableList<IMobBattleData> Mobs);
