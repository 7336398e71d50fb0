using System.Numerics;
using Client.Models;
using Engine.Canvas;
using Harness;

namespace Client.Tests.Models;

/// <summary>The small components that templates can use, and that no window of the game exercises.</summary>
public sealed class ViewBehaviourTests
{
    [Fact]
    public void IconsTabsAndItemHandlersFollowTheirTemplate()
    {
        using var player = TestPlayer.Start(new(NamedPlayer.Beginner));
        var view = new TemplateStage(player.Game).ShowXml("""
            <area fill="both">
              <DebugTabController><TabAction obj="#page" toggle="#tab"/></DebugTabController>
              <image id="listed" picture="coin" size="50 50"><IconsSizeLogic spriteName="coin" img="#listed" width="80" height="90" posX="-300" posY="6"/></image>
              <image id="other" picture="gem" size="50 50" at="300 0"><IconsSizeLogic spriteName="coin" img="#other" width="80"/><GuiItemHandler/></image>
              <toggle id="tab" at="0 200"/>
              <image id="page" picture="ink"/>
            </area>
            """);
        view.Add(new UiCanvas { OverridesSorting = true, SortingOrder = 5000 });
        player.Wait(1);
        RectTransform Rect(string id) => (RectTransform)view.Children.Single(child => child.Name == id).Transform;

        Assert.Equal((new Vector2(80, 90), new Vector2(-300, 6)), (Rect("listed").Size, Rect("listed").AnchoredPosition));
        Assert.Equal(new Vector2(50, 50), Rect("other").Size);

        Assert.False(Rect("page").Object.IsActive);
        player.ClickAt(player.Sight.CenterOf(Rect("tab").Object));
        Assert.True(Rect("page").Object.IsActive);

        var handler = view.GetInChildren<GuiItemHandler>()!;
        var presses = 0;
        handler.OnClick += () => presses++;
        handler.IsDrag = true;
        player.ClickAt(player.Sight.CenterOf(handler.Object));
        player.ClickAt(player.Sight.CenterOf(handler.Object));
        Assert.Equal(1, presses);
    }
}
