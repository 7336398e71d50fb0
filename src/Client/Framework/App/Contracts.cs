using Engine.Loop;
using Engine.Objects;

namespace Systems.Contracts
{
    /// <summary>Marks the components that receive services when their view is built.</summary>
    public interface IInjecteble;

    /// <summary>Runs routines for objects that are no scene objects.</summary>
    public interface ICoroutineProvider
    {
        /// <summary>Runs the first step within the call. Disposing the answer stops exactly this routine.</summary>
        IDisposable StartCoruntine(IEnumerator<Wait?> routine);

        /// <summary>Calls back after so much game time, never within the call.</summary>
        IDisposable WaitForSeconds(float seconds, Action callback);
    }

    /// <summary>Calls objects that are no scene objects once a frame.</summary>
    public interface IUpdateProvider : ICoroutineProvider
    {
        /// <summary>A callback that is subscribed already is not added again.</summary>
        void SubscribeUpdate(Action callback);

        void UnSubscribeUpdate(Action callback);

        void ExecuteOnNextUpdate(Action callback);
    }

    public interface IPauseProvider
    {
        /// <summary>True when the player leaves the game for a while, false when he is back.</summary>
        event Action<bool>? OnPause;
    }

    /// <summary>Keeps single values by id.</summary>
    public interface ILocalStorageProvider
    {
        /// <summary>The default of the type when nothing is stored.</summary>
        T? LoadData<T>(string id);

        void SaveData(object? data, string id);
    }

    /// <summary>Turns plain classes into text and back.</summary>
    public interface ISerializator
    {
        T? Deserialize<T>(string text);

        string Serialize(object? data);
    }

    /// <summary>Owns what the start-up creates and hands it to whoever asks by injection.</summary>
    public interface IElementsManager
    {
        /// <summary>Disposed at the next reload, the highest priority first.</summary>
        IElementsManager AddDisposebleObject(IDisposable disposableObject, int priority);

        IElementsManager AddGameObject(SceneObject disposableObject, int priority);

        /// <summary>Binds the object under this very type. Who was injected before keeps the earlier one.</summary>
        IElementsManager AddInjectObject<T>(T obj)
            where T : class;

        /// <summary>The container itself, if it is a T.</summary>
        T? GetDiObject<T>()
            where T : class;

        void SetInject(params IReadOnlyList<IInjecteble> args);

        /// <summary>Injects every marked component of the object and of all below it, the inactive ones too.</summary>
        void SetInjectGameObject(SceneObject obj);

        T Resolve<T>()
            where T : class;
    }
}

namespace Systems.ViewElements
{
    /// <summary>A text of the player's language on a view.</summary>
    public abstract class BaseLocaleElement : Component, Contracts.IInjecteble
    {
        /// <summary>What is shown.</summary>
        public abstract string text { get; }

        /// <summary>Shows the text with this label.</summary>
        public abstract void SetLabel(string label);

        /// <summary>Fills the placeholders of the text.</summary>
        public abstract void SetArgs(params object[] args);
    }
}
