/*
 * Mirrors an observable list of buffs into an ordered list of its own, updating the overlay and
 * playing effects as buffs arrive, change their stacks or leave. Follow ties the two kinds of
 * subscription together: the list subscription reports buffs that come and go, and each followed
 * buff gets a stack subscription that leads to ChangeBuff. The static id of a buff is the key
 * throughout. Dispose ends the subscriptions and stops the loops that are still running.
 */
using Base;
using Client.Battle;
using Client.Framework.Resources;
using Client.Hud;
using Client.Scenes;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Personages;

/// <summary>Shows a battle member's buffs on its overlay and plays their effects.</summary>
public class BuffModule : IBuffModule, IDisposable
{
    private readonly ModuleContainer _modules;
    private readonly List<(IBuffBattleData Buff, int Count)> _buffs = [];
    /// <summary>
    /// Keyed by the buff's static id. Adding a second entry under the same id throws, so two buffs
    /// with one id must not be followed at once.
    /// </summary>
    private readonly Dictionary<int, IDisposable> _stackSubscriptions = [];
    private readonly IDisposable _listSubscription;

    public BuffModule(IObservableList<IBuffBattleData> buffs, ModuleContainer modules)
    {
        _modules = modules;
        foreach (var buff in buffs)
        {
            Follow(buff);
        }

        _listSubscription = buffs.Changes.Subscribe(OnBuffsChanged);
    }

    public IReadOnlyList<(IBuffBattleData Buff, int Count)> Buffs => _buffs;

    public void Dispose()
    {
        _listSubscription.Dispose();
        foreach (var (id, subscription) in _stackSubscriptions)
        {
            subscription.Dispose();
            // The lookup relies on each subscription having its entry in the list: Follow adds
            // both and OnBuffsChanged removes both, provided that overrides of AddBuff and
            // RemoveBuff call the base.
            StopEffect(_buffs[IndexOf(id)].Buff.StaticData);
        }

        _stackSubscriptions.Clear();
    }

    protected virtual void AddBuff(IBuffBattleData buff)
    {
        var design = buff.StaticData;
        Trace($"AddBuff [{design.Id}/{buff.CountStack.Value}]");
        _buffs.Add((buff, buff.CountStack.Value));
        _modules.Get<IPersonageUIModel>()?.UpdateBuffs(buff);
        if (HasEffect(design, FxStatusType.Add))
        {
            _modules.Get<IEffectModule>()?.Play(design.OrvanId!, true, design.AnimLoop);
        }
    }

    protected virtual void RemoveBuff(int id)
    {
        Trace($"RemoveBuff [{id}]");
        // FindIndex gives -1 for an unknown id, which fails the pattern and ends the method
        // without touching the overlay.
        if (IndexOf(id) is not (>= 0 and var index))
        {
            return;
        }

        var buff = _buffs[index].Buff;
        // Taken out before the overlay is updated, so that a reader of Buffs no longer finds it
        // there.
        _buffs.RemoveAt(index);
        _modules.Get<IPersonageUIModel>()?.UpdateBuffs(buff);
        StopEffect(buff.StaticData);

        // The end of a battle takes the remaining stacks behind the curtain.
        if (IIC.Get<IBattleController>().State != BattleStateType.PrepareForNonActive)
        {
            PlayStackEffect(buff.StaticData);
        }
    }

    protected virtual void ChangeBuff(int id)
    {
        if (IndexOf(id) is not (>= 0 and var index))
        {
            return;
        }

        var (buff, shown) = _buffs[index];
        var count = buff.CountStack.Value;
        Trace($"ChangeBuff [{id}/{count}]");
        _buffs[index] = (buff, count);
        _modules.Get<IPersonageUIModel>()?.UpdateBuffs(buff);
        // Compares with the count shown last: going from 3 to 2 plays the stack-loss effect, while
        // going from 2 to 3 only updates the overlay.
        if (count < shown)
        {
            PlayStackEffect(buff.StaticData);
        }
    }

    private static bool HasEffect(IBuff design, FxStatusType status) => design.OrvanId != null && design.FxStatuses.Values.Contains(status);

    private int IndexOf(int id) => _buffs.FindIndex(entry => entry.Buff.StaticData.Id == id);

    private void PlayStackEffect(IBuff design)
    {
        if (HasEffect(design, FxStatusType.RemoveStack))
        {
            _modules.Get<IEffectModule>()?.Play(ResourceUtility.BuildId(design.OrvanId!, ResourceType.BuffAditional), true, false);
        }
    }

    // Loops are counted per effect, so only a buff that has started one may stop one.
    private void StopEffect(IBuff design)
    {
        if (design.AnimLoop && HasEffect(design, FxStatusType.Add))
        {
            _modules.Get<IEffectModule>()?.Play(design.OrvanId!, false, true);
        }
    }

    private void Follow(IBuffBattleData buff)
    {
        var id = buff.StaticData.Id;
        AddBuff(buff);
        // Comes after AddBuff, so that a stack change reported at once already finds its entry.
        _stackSubscriptions.Add(id, buff.CountStack.Subscribe(_ => ChangeBuff(id)));
    }

    private void OnBuffsChanged(ListChange<IBuffBattleData> change)
    {
        if (change.Kind == CollectionChangeKind.Add)
        {
            Follow(change.Value);
        }
        else if (change.Kind == CollectionChangeKind.Remove && _stackSubscriptions.Remove(change.Value.StaticData.Id, out var subscription))
        {
            // Ended before the entry goes, so that stack changes no longer lead to ChangeBuff for
            // it.
            subscription.Dispose();
            RemoveBuff(change.Value.StaticData.Id);
        }
    }

    private void Trace(string message) =>
        LogUtility.Trace($"{_modules.Get<IViewModule>()?.Instance.Name}, {message}", LogSystemType.Personage_BuffModule);
}
