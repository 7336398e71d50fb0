namespace Client.Framework.Windows;

/// <summary>Creates window models and keeps the single ones.</summary>
public sealed class ViewModelStorage(InitGuiData data)
{
    private readonly Dictionary<Type, IWindowViewModel> _singleModels = [];

    public T GetViewModel<T>()
        where T : class, IWindowViewModel, new()
    {
        var id = data.Settings.GetViewModelId(typeof(T));
        if (_singleModels.TryGetValue(id, out var single))
        {
            // Its window may be covered instead of closed, and the next injection subscribes again.
            single.Dispose();
            return (T)single;
        }

        var model = new T();
        if (data.Settings.GetSettings(id).IsSingle)
        {
            _singleModels[id] = model;
        }

        return model;
    }

    public void DisposeModel(IProgressWindowData record, IWindowViewModel model)
    {
        if (_singleModels.ContainsKey(record.Id))
        {
            model.Dispose();
        }
    }
}
