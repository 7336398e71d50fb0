using Engine.Objects;

namespace Client.Framework.Windows;

/// <summary>The root component of a view template.</summary>
public interface IGuiView
{
    SceneObject gameObject { get; }

    T? GetContext<T>()
        where T : class;
}

/// <summary>A view that the window engine can bind, show and hide.</summary>
public interface IWindow : IGuiView
{
    void Bind(IWindowViewModel viewModel, Action closeCallback);

    void Show(Action callback);

    void Hide(Action callback);

    void Unbind();
}
