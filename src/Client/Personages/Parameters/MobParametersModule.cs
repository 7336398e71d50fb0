/*
 * Answers from the mob's battle data at each read and gives constants for what applies only to
 * units; FormationIndex alone is stored here.
 */
using Client.Battle;

namespace Client.Personages;

public class MobParametersModule(IMobBattleData data) : IParametersModule
{
    public int Id => data.Id;

    public int Slot => 0;

    public int Level => 0;

    public string OrvanId => data.StaticData.OrvanId ?? "";

    public int Rarity => 0;

    public int FormationIndex { get; set; }

    public bool IsReserved => false;

    public bool IsHelper => false;

    public bool IsBoss => data.StaticData.Boss;

    public bool IsLeave => data.IsLeave;
}
