/*
 * Follows a unit's mission counter and shows the state, bar and next mission for it. SetData
 * replaces the previous unit's subscription, and Show redraws from the count.
 */
using Base;
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Engine.Canvas;
using RiziVuder.Logic.Static;
using Systems.Common;

namespace Client.Screens.Meta;

/// <summary>How far a unit has come with its missions, and the one that is next.</summary>
public sealed class MissionItemView : BaseElement
{
    private readonly Image _expBar = null!;
    private readonly LogicTextComponent _count = null!;
    private readonly LogicTextComponent _missionDescription = null!;
    private readonly StateTransitionContainer _container = null!;

    public enum State { Complete = 0, Running = 1, Disable = 2 }

    public void SetData(int unitId)
    {
        DisposableList.Dispose();
        var unit = Handler.UnitsModel.Get(unitId);
        // A unit without data gets a counter that stays at 0, so it takes the same path.
        var counter = unit.Data?.MissionCounter ?? new ObservableValue<int>(0);
        DisposableList.Add(counter.Subscribe(done => Show(done, unit.Unit.Missions)));
    }

    private void Show(int done, IReadOnlyDictionary<int, IMission> missions)
    {
        // The empty case comes first: 0 done of 0 would otherwise count as complete.
        var state = missions.Count == 0 ? State.Disable : done == missions.Count ? State.Complete : State.Running;
        _container.SetState(state);
        if (state == State.Running)
        {
            // 2 done of 5 fills 0.4, and the text comes from the mission whose Number is 2, so
            // numbers are matched from 0.
            _expBar.FillAmount = (float)done / missions.Count;
            _missionDescription.SetArgs(missions.Values.FirstOrDefault(mission => mission.Number == done)?.Description ?? "");
            _count.SetArgs(done, missions.Count);
        }
    }
}
