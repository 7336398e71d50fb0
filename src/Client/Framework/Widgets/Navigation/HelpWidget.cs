using Base;
using Client.Models;

namespace Client.Framework.Widgets;

/// <summary>A marker that is visible while help is on. Its tooltip explains a building or shows a text.</summary>
public sealed class HelpWidget : BaseWidget
{
    private readonly ButtonTooltipCreator _tooltipCreator = null!;
    private readonly int _id = 0;
    private readonly HelpObjectType _type = HelpObjectType.None;

    protected override void Init()
    {
        _tooltipCreator.SetText(Handler.GetHelpData(_id, _type));
        Disposables.Add(Model.IsOpen.Subscribe(Object.SetActive));
    }
}
