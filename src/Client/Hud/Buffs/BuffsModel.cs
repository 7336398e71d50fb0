using Client.Battle;
using Client.Personages;
using RiziVuder.Data;
using StateType = Client.Hud.BuffsPresenter.StateType;

namespace Client.Hud;

public enum BuffChangeType { Add, Remove, Change }

/// <summary>The icons of a character's buffs in battle.</summary>
public interface IBuffsModel
{
    void ChangeVisible(bool show);

    void Update(IBuffBattleData buffData);

    /// <summary>The stack is -1 for a buff that hides its number.</summary>
    (string? icon, int stack, InfluenceBuffType influence) GetBuff(int id);

    string? GetBuffTitle(int id);

    int GetCountBuffs(InfluenceBuffType influence);

    int GetCountBuffs();

    /// <summary>In the order of their arrival.</summary>
    IEnumerable<int> GetBuffIds();
}

public sealed class BuffsModel : IBuffsModel
{
    private readonly ModuleContainer _modules;
    private readonly IBuffsPresenter _presenter;
    private readonly List<IBuffBattleData> _buffs = [];

    public BuffsModel(PersonageUIData.BuffsData uiData, ModuleContainer modules)
    {
        _modules = modules;
        _presenter = new BuffsPresenter(this, uiData);
    }

    public void ChangeVisible(bool show)
    {
        _presenter.UpdateView(show ? StateType.Show : StateType.Hide);
        if (!show)
        {
            _buffs.Clear();
        }
    }

    public void Update(IBuffBattleData buffData)
    {
        if (!buffData.StaticData.Hidden)
        {
            _presenter.UpdateView(StateType.Update, buffData.StaticData.Id, Track(buffData));
        }
    }

    public (string? icon, int stack, InfluenceBuffType influence) GetBuff(int id) => Find(id) is { StaticData: var buff } data
        ? (buff.OrvanId, buff.HiddenNumber ? -1 : data.CountStack.Value, buff.Influence)
        : (null, 0, InfluenceBuffType.None);

    public string? GetBuffTitle(int id) => Find(id)?.StaticData.Title;

    public int GetCountBuffs(InfluenceBuffType influence) => _buffs.Count(buff => buff.StaticData.Influence == influence);

    public int GetCountBuffs() => _buffs.Count;

    public IEnumerable<int> GetBuffIds() => _buffs.Select(buff => buff.StaticData.Id);

    private IBuffBattleData? Find(int id) => _buffs.Find(buff => buff.StaticData.Id == id);

    private BuffChangeType Track(IBuffBattleData buffData)
    {
        // The buff module reports its first buffs from its constructor, before it is registered.
        if (_modules.Get<IBuffModule>() is { } module && !module.Buffs.Any(entry => entry.Buff == buffData))
        {
            _buffs.Remove(buffData);
            return BuffChangeType.Remove;
        }

        if (_buffs.Contains(buffData))
        {
            return BuffChangeType.Change;
        }

        _buffs.Add(buffData);
        return BuffChangeType.Add;
    }
}
