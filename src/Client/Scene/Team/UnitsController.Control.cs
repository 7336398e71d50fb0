/*
 * Works out whether the player can walk the team from the last wish given to EnableControl, the
 * open loans and the running waits for unit actions. Whatever changes one of them calls
 * ApplyControl, which sets the collider, HasControl and the input registration anew. Loans and
 * waits are counted, so overlapping ones can end in any order, and control can return only when
 * both counts are zero.
 */
using Client.Personages;
using Client.Scenes;
using Engine.Loop;
using static Client.Scenes.InputController;

namespace CoreGameplay;

public sealed partial class UnitsController
{
    private bool _isControlWanted = true;
    private int _borrowers;
    private int _actionWaits;

    public bool HasControl { get; private set; }

    public bool TakesPart => _isControlWanted && _borrowers == 0;

    public void EnableControl(bool enable, bool autoRestoreAfterEndAction = false)
    {
        if (autoRestoreAfterEndAction)
        {
            CoroutineTaskManager.Task.Create(SuspendUntilIdle()).Start();
            return;
        }

        // During a battle a wish for control is stored as false, so the end of the battle alone
        // does not bring control back.
        _isControlWanted = enable && !IsBattle;
        ApplyControl();
    }

    public IDisposable BorrowControl()
    {
        _borrowers++;
        ApplyControl();
        return new ControlLoan(this);
    }

    private IEnumerator<Wait?> SuspendUntilIdle()
    {
        yield return null;
        _actionWaits++;
        ApplyControl();
        // An index, because units can join or leave the list between yields, which would break a
        // foreach.
        for (var index = 0; index < _onStage.Count; index++)
        {
            yield return _onStage[index].GetModule<IExplorerModule>() is { } module ? Wait.For(module.WaitForAllActionCompleted()) : null;
        }

        _actionWaits--;
        ApplyControl();
    }

    private void ApplyControl()
    {
        // The collider stays on while the units act: switched on again, it would set off the trap that the team stands in once more.
        _collider.IsEnabled = TakesPart;
        HasControl = TakesPart && _actionWaits == 0 && !IsBattle;
        var input = IIC.Get<IInputController>();
        if (HasControl)
        {
            input.RegisterIMovable(this);
        }
        else
        {
            Move(DirectionType.None);
            input.UnregisterIMovable(this);
        }
    }

    private sealed class ControlLoan(UnitsController team) : IDisposable
    {
        private bool _isReturned;

        public void Dispose()
        {
            if (!_isReturned)
            {
                _isReturned = true;
                team._borrowers--;
                team.ApplyControl();
            }
        }
    }
}
