/*
 * Binds one buff's static data to its texts and to a fixed row of pictures. SetData must come
 * first, because ShowTimeLeft and ShowStacks read the buff that it stores. Given an observable
 * count, the pictures follow it; without one, as in the popup of team buffs, they are all switched
 * off.
 */
using Base;
using Client.Framework.Resources;
using Client.Framework.Widgets;
using Client.Models;
using Engine.Canvas;
using RiziVuder.Logic.Static;

namespace Client.Screens.Explorer;

/// <summary>One buff with its texts and, in battle, one picture for each stack.</summary>
public sealed class BuffItemView : BaseElement
{
    private readonly BuffStaticView _staticView = new();
    private readonly Image[] _buffStacks = [];
    private readonly LogicTextComponent? _timeLeft = null;
    private readonly ResourceType _iconType = ResourceType.Default;

    public IBuff? Static { get; private set; }

    public void SetData(int buffId, IObservableValue<int>? count)
    {
        // Ends the subscription to the previous count, which would otherwise go on switching the
        // pictures of a reused view.
        DisposableList.Dispose();
        Static = Handler.BattleSettings.Buffs[buffId];
        _staticView.SetData(Static, count?.Value ?? 0);
        if (count == null)
        {
            ShowStacks(0);
        }
        else
        {
            DisposableList.Add(count.Subscribe(ShowStacks));
        }
    }

    /// <summary>Says when the buff ends. It loses its charges at the end of each turn of its bearer.</summary>
    public void ShowTimeLeft(int count, bool isBearersTurn)
    {
        var isCounted = Static is { HiddenNumber: false, WithdrawTurn: > 0 };
        _timeLeft?.Object.SetActive(isCounted);
        if (!isCounted || _timeLeft == null)
        {
            return;
        }

        // Rounded up, as a last partial loss still takes a turn: 5 charges at 2 a turn last 3
        // turns, so 2 remain after this one if it is the bearer's.
        var turnsAfterThis = (int)Math.Ceiling((double)count / Static!.WithdrawTurn) - (isBearersTurn ? 1 : 0);
        _timeLeft.SetLabel(turnsAfterThis switch { <= 0 => "battle_buff_ends_now", 1 => "battle_buff_ends_next", _ => "battle_buff_turns" });
        _timeLeft.SetArgs(turnsAfterThis);
    }

    private void ShowStacks(int count)
    {
        foreach (var (index, stack) in _buffStacks.Index())
        {
            ItemViewUtility.SetValue(stack, Static!.OrvanId, _iconType);
            // A buff with a hidden number lights one picture at most, so the row does not give the
            // number away.
            stack.Object.SetActive(index < (Static.HiddenNumber ? Math.Min(count, 1) : count));
        }
    }
}
