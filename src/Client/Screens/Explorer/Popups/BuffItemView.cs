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
    private readonly ResourceType _iconType = ResourceType.Default;

    public IBuff? Static { get; private set; }

    public void SetData(int buffId, IObservableValue<int>? count)
    {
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

    private void ShowStacks(int count)
    {
        foreach (var (index, stack) in _buffStacks.Index())
        {
            ItemViewUtility.SetValue(stack, Static!.OrvanId, _iconType);
            stack.Object.SetActive(index < count);
        }
    }
}
