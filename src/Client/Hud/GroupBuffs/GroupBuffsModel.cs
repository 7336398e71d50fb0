using System.Numerics;
using Base;
using Client.Explorer;
using Client.Scenes;
using StateType = Client.Hud.GroupBuffsPresenter.StateType;

namespace Client.Hud;

/// <summary>The icons of the buffs that apply to the whole team.</summary>
public interface IGroupBuffsModel : IDisposable
{
    void ChangeVisible(bool show);

    void ChangeMode(bool battle);

    void BuffInfoWindow(Vector3 position);

    /// <summary>Returns the icon names.</summary>
    List<string?> GetBuffs();
}

public sealed class GroupBuffsModel : IGroupBuffsModel
{
    private readonly IExplorerData _explorer = IIC.Get<IExplorerData>();
    private readonly IGroupBuffsPresenter _presenter;
    private readonly IDisposable _subscription;

    public GroupBuffsModel(UIData.GroupBuffsData uiData)
    {
        _presenter = new GroupBuffsPresenter(this, uiData);
        _subscription = _explorer.PlayerBuffs.Changes.Subscribe(_ => _presenter.UpdateView(StateType.Update));
    }

    public void ChangeVisible(bool show)
    {
        _presenter.UpdateView(show ? StateType.Show : StateType.Hide);
        if (show)
        {
            _presenter.UpdateView(StateType.Update);
        }
    }

    public void ChangeMode(bool battle) => _presenter.UpdateView(StateType.BattleMode, battle);

    public void BuffInfoWindow(Vector3 position) => IIC.Get<IUXCommands>().ShowWindow(ExplorerWindow.Buffs, position, null);

    public List<string?> GetBuffs() => [.. _explorer.PlayerBuffs.Select(buff => buff.StaticData.OrvanId)];

    public void Dispose() => _subscription.Dispose();
}
