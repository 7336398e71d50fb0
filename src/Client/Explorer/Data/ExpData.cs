namespace Client.Explorer;

/// <summary>A unit's experience and level at one moment of a run.</summary>
public sealed record ExpData(int Exp, int Level);
