/*
 * Reads the team's mana from the explorer data for the presenter and redraws the bar when it
 * changes. Construction builds the presenter and through it the view; after that a change of mana
 * or a call to show the bar triggers an update, in which the view pulls the numbers back through
 * the presenter.
 */
using System.Numerics;
using Base;
using Client.Explorer;
using Client.Scenes;
using StateType = Client.Hud.ManaPresenter.StateType;

namespace Client.Hud;

/// <summary>The team's mana bar.</summary>
public interface IManaModel : IDisposable
{
    void ChangeVisible(bool show);

    int GetCurrentMana();

    /// <summary>The maximum that the text shows.</summary>
    int GetCurrentMaxMana();

    /// <summary>The mana at which the bar is full.</summary>
    int GetMaxMana();

    void InfoWindow(Vector3 position);
}

public sealed class ManaModel : IManaModel
{
    private readonly IExplorerData _explorer = IIC.Get<IExplorerData>();
    private readonly IManaPresenter _presenter;
    private readonly IDisposable _subscription;

    public ManaModel(UIData.ManaData uiData)
    {
        _presenter = new ManaPresenter(this, uiData);
        // Only the mana itself is watched; a new maximum appears with the next update.
        _subscription = _explorer.Mana.SubscribeToChanges(_ => _presenter.UpdateView(StateType.Update));
    }

    public void ChangeVisible(bool show)
    {
        _presenter.UpdateView(show ? StateType.Show : StateType.Hide);
        if (show)
        {
            _presenter.UpdateView(StateType.Update);
        }
    }

    public int GetCurrentMana() => _explorer.Mana.Value;

    public int GetCurrentMaxMana() => _explorer.MaxMana;

    public int GetMaxMana() => (int)_explorer.Player.ManaUIMax;

    public void InfoWindow(Vector3 position) => IIC.Get<IUXCommands>().ShowWindow(ExplorerWindow.Mana, position, null);

    /// <summary>
    /// Without this the explorer's mana would go on updating the view.
    /// </summary>
    public void Dispose() => _subscription.Dispose();
}
