namespace Client.Explorer;

/// <summary>Why a run ends.</summary>
public enum LeaveCode { CompleteStage = 0, NullStamina = 1, AllDead = 2, Cancel = 3, BattleCancel = 4 }
