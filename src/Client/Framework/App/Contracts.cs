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
