using Base;
using Client.Startup;
using Engine.Storage;
using Systems.Counters;
using Systems.Counters.Core;
using Systems.Systems.Storage;

namespace Client.Framework.Widgets;

/// <summary>Read access to the badge counters, for views.</summary>
public interface ICounterHandler
{
    IObservableValue<int> GetNotification(ICounterId id);

    /// <summary>Marks everything at and below the id as seen.</summary>
    void ClearNotify(ICounterId id);
}

/// <summary>Keeps the badge counters in the preference store.</summary>
public sealed class CounterService(ICounterManager manager) : ICounterService, ICounterHandler, IDisposable
{
    /// <param name="postfix">Keeps the badges of each server environment apart.</param>
    public static CounterService Create(PreferenceStore preferences, string postfix) =>
        new(CounterCreator.CreateManager(new PlayerPrefsSaver(preferences, new RiziVuderSerializator(), postfix), "clear", "new"));

    public IObservableValue<int> GetNotification(ICounterId id) => manager.GetNotification(id);

    public void ClearNotify(ICounterId id) => manager.ClearNotify(id);

    public void SetValue(ICounterId id, int value) => manager.SetCount(id, value);

    public void Increase(ICounterId id) => manager.SetCount(id, manager.GetNotification(id).Value + 1);

    public void SetObjectId(ICounterId id) => manager.SetNewObject(id);

    public void ClearObjectId(ICounterId id) => manager.SetOldObject(id);

    public void RefreshObjectId(ICounterId id)
    {
        manager.SetOldObject(id);
        manager.RefreshObject(id);
    }

    public void Clear(ICounterId id) => manager.ClearNotify(id);

    public void Dispose()
    {
    }
}
