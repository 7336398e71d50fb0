using Engine.Assets;
using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;

namespace Client.Framework.Windows;

/// <summary>The template of one window type and its parked instances.</summary>
public sealed class ViewData(IAssets assets, string viewPrefabName, IViewModelSettings settings)
{
    private readonly Queue<SceneObject> _parked = new();

    public string ViewPrefabName => viewPrefabName;

    public ScreenType ScreenType => settings.ScreenType;

    /// <summary>The instance that the next opening will use, if there is one.</summary>
    public SceneObject? Parked => _parked.TryPeek(out var view) ? view : null;

    public SceneObject LoadView(RectTransform parent)
    {
        if (!_parked.TryDequeue(out var view))
        {
            return assets.Get<Template>(viewPrefabName).Create(parent.Object);
        }

        view.SetParent(parent.Object, keepWorld: false);
        return view;
    }

    /// <summary>Builds and parks an instance in small steps.</summary>
    public IEnumerable<Action> CacheInSteps(RectTransform parent) => assets.Get<Template>(viewPrefabName).CreateInSteps(parent.Object, UnloadView);

    public void UnloadView(SceneObject view) => _parked.Enqueue(view);

    public void Clear()
    {
        while (_parked.TryDequeue(out var view))
        {
            view.Destroy();
        }
    }
}
