using Client.Framework.Widgets;

namespace Client.Screens.Meta;

/// <summary>The actions that a stage offers.</summary>
public sealed class StageBottomPanel : BaseElement
{
    public enum Result { Buy = 0, AutoWin = 1, Go = 2 }
}
