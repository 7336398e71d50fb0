/*
 * Connects the toggles and buttons of the start screen to LoginModel, which stores each choice at
 * once. The handlers are attached once in OnCreated and the model arrives later in OnIniting,
 * which also shows its present values. The login button only closes the window, and that ends the
 * wait in DeveloperTools.Open.
 */
using Client.Framework.Windows;
using Engine.Canvas;
using RiziVuder.Data;

namespace Client.DevTools;

/// <summary>The development start screen. It opens before the design data are read, so it uses the early texts and no widgets.</summary>
public sealed class LoginScreen : BaseWindow<LoginModel>
{
    private readonly List<ToggleData> _servers = [];
    private readonly Toggle _isOnline = null!;
    private readonly Toggle _isRu = null!;
    private readonly Toggle _isEn = null!;
    private readonly Button _clear = null!;
    private readonly Button _login = null!;
    private LoginModel _model = null!;

    protected override void OnCreated()
    {
        // The handlers read the field when they fire, not now, while it is still null.
        _clear.Click.Add(() => _model.ClearState());
        _login.Click.Add(Close);
        _isOnline.Changed.Add(isOn => _model.SetOnline(isOn));
        // Only this toggle reports the language: on selects "ru", off selects "en".
        _isRu.Changed.Add(isOn => _model.SetLocale(isOn));
        _servers.ForEach(server => server.SetCallback(type => _model.SetServerType(type)));
    }

    protected override void OnIniting(LoginModel model)
    {
        _model = model;
        // Set without notice, because showing the stored values must not run the handlers and
        // write them back as new choices.
        _isOnline.SetWithoutNotify(model.IsOnline);
        _servers.ForEach(server => server.Init(model.Server));
        (model.IsRu ? _isRu : _isEn).SetWithoutNotify(true);
    }

    /// <summary>The toggle of one server.</summary>
    public sealed class ToggleData
    {
        private readonly Toggle _toggle = null!;
        private readonly ServerClientType _server = ServerClientType.None;

        public void Init(ServerClientType init) => _toggle.SetWithoutNotify(init == _server);

        /// <summary>
        /// Only a toggle that goes on reports its server; one that goes off is ignored, so it can't
        /// overwrite the new choice.
        /// </summary>
        public void SetCallback(Action<ServerClientType> callback) => _toggle.Changed.Add(isOn =>
        {
            if (isOn)
            {
                callback(_server);
            }
        });
    }
}
