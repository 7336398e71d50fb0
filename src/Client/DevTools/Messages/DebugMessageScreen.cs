/*
 * Listens to the model's event and makes a copy of the template for each message. Every copy gets
 * its own routine, which destroys it after _time seconds. Disposing ends the subscription and
 * stops the routines still waiting.
 */
using Client.Framework.Windows;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;

namespace Client.DevTools;

/// <summary>Shows short messages over the game and removes each after a while.</summary>
public sealed class DebugMessageScreen : BaseWindow<DebugMessageModel>
{
    // A fault in every frame would otherwise fill the screen.
    private const int MostMessages = 8;

    private readonly float _time = 6;
    private readonly Template _prefab = null!;
    private readonly SceneObject _container = null!;
    private readonly List<Routine> _coroutines = [];
    private DebugMessageModel? _model;

    protected override void OnIniting(DebugMessageModel model)
    {
        _model = model;
        model.ShowMessage += OnMessage;
    }

    protected override void OnDisposing()
    {
        // The model is null if the screen is disposed before it was ever bound.
        _model?.ShowMessage -= OnMessage;
        _coroutines.ForEach(removal => removal.Stop());
        _coroutines.Clear();
    }

    private void OnMessage(string text)
    {
        // At the limit the first child, which is the oldest message, makes room before its time is
        // up.
        if (_container.Children.Count == MostMessages)
        {
            _container.Children[0].Destroy();
        }

        var message = _prefab.Create(_container);
        message.GetInChildren<TextLabel>()!.Text = text;
        // Forgets the finished routines, so the list doesn't grow with every message shown.
        _coroutines.RemoveAll(removal => !removal.IsRunning);
        _coroutines.Add(Object.Loop.Start(RemoveMessage(message), message));
    }

    private IEnumerator<Wait?> RemoveMessage(SceneObject message)
    {
        yield return Wait.Seconds(_time);
        message.Destroy();
    }
}
