/*
 * Relays between the overlay's model and its view without changing anything: states go down
 * through UpdateView, and clicks come up through InfoEvent. It creates the view and passes
 * disposal on to it.
 */
using System.Numerics;

namespace Client.Hud;

public interface IPersonageUIPresenter : IDisposable
{
    void InfoEvent(Vector2 position);

    void UpdateView(PersonageUIPresenter.StateType state, params object[] parameters);
}

public sealed class PersonageUIPresenter : IPersonageUIPresenter
{
    private readonly IPersonageUIModel _model;
    private readonly IPersonageUIView _view;

    public PersonageUIPresenter(IPersonageUIModel model, PersonageUIData uiData)
    {
        _model = model;
        _view = new PersonageUIView(this, uiData);
    }

    /// <summary>
    /// LevelUp is the one state that reads the parameters: it needs the level at index 0.
    /// </summary>
    public enum StateType { Hide, Show, Battle, Stage, LevelUp, Revert, Guest }

    public void InfoEvent(Vector2 position) => _model.InfoWindow(position);

    public void UpdateView(StateType state, params object[] parameters) => _view.UpdateView(state, parameters);

    public void Dispose() => _view.Dispose();
}
