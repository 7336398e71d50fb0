/*
 * Turns the total experience into progress within the current level, using the ExpMin of this
 * level and the next. Both subscriptions redraw, but only a change of experience can go on to the
 * model's level-up. UpdateValues leaves its results in _exp and _maxExp, which UpdatePlayerLevel
 * compares, so it must run first.
 */
using Base;
using Client.Models;
using Engine.Canvas;

namespace Client.Framework.Widgets;

/// <summary>Shows the player's level and experience, and starts the level-up flow when a gain overflows the level.</summary>
public sealed class PlayerWidget : BaseWidget
{
    private readonly TextLabel? _level = null;
    private readonly LogicTextComponent? _playerExp = null;
    private readonly Image? _expBar = null;
    private int _exp;
    private int _maxExp;

    protected override void Init()
    {
        Disposables.Add(Handler.Player.Exp.SubscribeToChanges(_ =>
        {
            UpdateValues();
            UpdatePlayerLevel();
        }));
        Disposables.Add(Handler.Player.Level.Subscribe(_ => UpdateValues()));
    }

    private void UpdateValues()
    {
        var level = Handler.Player.Level.Value;
        if (ExpMinOf(level) is not { } start)
        {
            return;
        }

        _exp = Handler.Player.Exp.Value - start;
        // If level 3 starts at 100 and level 4 at 250, a total of 180 gives 80 of 150. Without a
        // next level the difference is null and _maxExp equals _exp, which fills the bar and keeps
        // UpdatePlayerLevel from acting.
        _maxExp = ExpMinOf(level + 1) - start ?? _exp;
        _expBar?.FillAmount = _maxExp > 0 ? Math.Min(1, (float)_exp / _maxExp) : 1;
        _level?.Text = level.ToString();
        if (ExpMinOf(level + 1) == null)
        {
            _playerExp?.SetLabel("hall_exp_top");
            return;
        }

        _playerExp?.SetArgs(_exp.ToUIString(postfix: true), _maxExp.ToUIString(postfix: true));
    }

    private void UpdatePlayerLevel()
    {
        if (_maxExp < _exp)
        {
            Model.UpdatePlayerLevel();
        }
    }

    private int? ExpMinOf(int level) => Handler.Player.StaticStatic.Levels.Values.FirstOrDefault(record => record.Level == level)?.ExpMin;
}
