/*
 * Looks for layout and content faults in one frame of a game, by comparing rectangles and
 * component states instead of pixels. FindFaults is the way in: it builds a checker that takes a
 * snapshot of the visible objects, runs the text, overlap, picture, control and sign searches on
 * it, and returns their messages. Text wording and fit, and pictures, are checked on all that is
 * shown, while overlaps and controls are checked on what lies in front of the last screen-blocking
 * layer. Rectangles are in screen pixels, except in the sign search, which compares colliders. A
 * checker is valid for the frame it was built in.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Client.Framework.App;
using Client.Framework.Resources;
using Client.Hud;
using Client.Scenes;
using Client.Startup;
using Engine.Assets;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Objects;
using SkiaSharp;

namespace Harness.Tours;

/// <summary>Finds faults in the current frame without painting it: in texts, pictures and controls.</summary>
public sealed partial class ScreenCheck
{
    /// <summary>
    /// Slack for rounding. With an outer right edge at 100, an inner one at 101.5 still fits and
    /// one at 102 sticks out. Overlapping texts must also share more than this in both width and
    /// height.
    /// </summary>
    private const float TolerancePixels = 1.5f;

    /// <summary>The share of a thing that the sign of another may cover.</summary>
    private const float MostCovered = 0.03f;

    /// <summary>The id of the small maps, which show a cut-out of a larger picture under one button.</summary>
    private const string Minimap = "mini";

    private readonly OffscreenGame _game;
    private readonly Sight _sight;
    private readonly SKRect _screen;
    private readonly List<SceneObject> _shown;

    /// <summary>What is drawn over the last layer that blocks the whole screen, such as a dialog's fade.</summary>
    private readonly List<SceneObject> _front;

    private ScreenCheck(OffscreenGame game)
    {
        _game = game;
        _sight = new Sight(game.Loop);
        _screen = SKRect.Create(game.Loop.Screen.Size.X, game.Loop.Screen.Size.Y);
        // Things at an alpha of 0.05 or less are left out here, so half-finished fades do not
        // count as shown.
        _shown = _sight.Objects.FindAll(one => Sight.AlphaOf(one) > 0.05f);
        // BlocksScreen reads _screen, so that must be set before this. The sort is stable: objects
        // with equal sorting keep the order in which Sight lists them.
        var drawn = _shown.Where(IsOnScreenCanvas).OrderBy(SortingOf).ToList();
        // The blocker itself is left out: with 60 objects and the last blocker at index 40, the
        // front is 41 to 59. Without a blocker FindLastIndex gives -1, and the front is the whole
        // list.
        _front = drawn[(drawn.FindLastIndex(BlocksScreen) + 1)..];
    }

    /// <summary>Returns one line for each fault, with the path of its object.</summary>
    public static List<string> FindFaults(OffscreenGame game)
    {
        var check = new ScreenCheck(game);
        // The searches are lazy and run while this list is filled, so they all see the same frame.
        // Distinct merges equal lines, such as those of objects that share a path.
        return [.. check.FindTextFaults().Concat(check.FindOverlaps()).Concat(check.FindPictureFaults()).Concat(check.FindControlFaults()).Concat(FindSignFaults()).Distinct()];
    }

    private static bool IsOnScreenCanvas(SceneObject one) => one.Transform is RectTransform && one.GetInParents<UiCanvas>()?.Root.Mode is not (null or CanvasMode.World);

    /// <summary>
    /// Takes the nearest canvas above that sets its own sorting, or else the root. The tuple
    /// compares from left to right and false comes before true, so canvases in Screen mode sort
    /// last. First throws without a canvas, so callers filter with IsOnScreenCanvas.
    /// </summary>
    private static (bool IsOverWorld, int Layer, int Order) SortingOf(SceneObject one)
    {
        var sheet = Ancestry(one).Select(above => above.Get<UiCanvas>()).OfType<UiCanvas>().First(canvas => canvas.OverridesSorting || canvas.Root == canvas);
        return (sheet.Root.Mode == CanvasMode.Screen, sheet.SortingLayer, sheet.SortingOrder);
    }

    private static IEnumerable<SceneObject> Ancestry(SceneObject? one)
    {
        for (; one != null; one = one.Parent)
        {
            yield return one;
        }
    }

    private static SKRect AreaOf(SceneObject one) => ToScreen((RectTransform)one.Transform, ((RectTransform)one.Transform).Box);

    // The glyphs take less than the height of their lines.
    private static SKRect InkOf(TextLabel label)
    {
        var box = label.TextBox;
        // Trims half the spare line height from top and bottom: a size of 20 and a line height of
        // 1.2 give 20 * 0.5 / 2 = 5 units each. The cap of a quarter leaves at least half of the
        // box.
        var leading = new Vector2(0, Math.Min(box.Size.Y / 4, label.FontSize * (label.LineHeight - 0.7f) / 2));
        return ToScreen(label.Rect, new Box(box.Min + leading, box.Size - (2 * leading)));
    }

    private static SKRect ToScreen(RectTransform rect, Box box)
    {
        var (from, to) = (UiCanvas.ToScreen(rect, box.Min), UiCanvas.ToScreen(rect, box.Max));
        // The two corners may swap order on the way to the screen. Standardized puts the smaller
        // edges first, which the comparisons and intersections rely on.
        return new SKRect(from.X, from.Y, to.X, to.Y).Standardized;
    }

    /// <summary>
    /// Passing a scroll view excuses the axis on which it scrolls. SKRect is a struct, so inflating
    /// the outer one does not change the caller's.
    /// </summary>
    private static bool SticksOut(SKRect inner, SKRect outer, ScrollView? scroll = null)
    {
        outer.Inflate(TolerancePixels, TolerancePixels);
        return (scroll is not { IsHorizontal: true } && (inner.Left < outer.Left || inner.Right > outer.Right))
            || (scroll is not { IsVertical: true } && (inner.Top < outer.Top || inner.Bottom > outer.Bottom));
    }

    /// <summary>
    /// Goes from the inside out and starts at the parent, so an object's own mask does not count.
    /// </summary>
    private static IEnumerable<SceneObject> MasksAround(SceneObject one) => Ancestry(one.Parent).Where(above => above.Get<Mask>() is { IsEnabled: true });

    private static bool IsOnMinimap(SceneObject one) => MasksAround(one).Any(mask => mask.Parent?.Name == Minimap);

    private static SKRect Clip(SceneObject one, SKRect area) => MasksAround(one).Select(AreaOf).Aggregate(area, SKRect.Intersect);

    private static string Describe(TextLabel label) => $"'{Sight.PlainText(label)}' ({Sight.PathOf(label.Object)})";

    /// <summary>
    /// True for an enabled graphic or pointer target that takes hits and spans the whole screen,
    /// unless a canvas group on it or above it lets rays through.
    /// </summary>
    private bool BlocksScreen(SceneObject one) =>
        (one.Get<Graphic>() is { IsEnabled: true, IsRaycastTarget: true } || one.Get<IPointerTarget>() is Component { IsEnabled: true })
        && !SticksOut(_screen, AreaOf(one))
        && Ancestry(one).All(above => above.Get<CanvasGroup>() is not { IsEnabled: true, BlocksRaycasts: false });

    /// <summary>
    /// The first fault found is the one reported, so a label gives at most one line here.
    /// </summary>
    private IEnumerable<string> FindTextFaults() =>
        from label in _shown.Select(Sight.LabelOf).OfType<TextLabel>()
        let fault = FindWordingFault(label) ?? FindFittingFault(label) ?? FindCut(label.Object, InkOf(label))
        where fault != null
        select $"{Describe(label)} {fault}";

    /// <summary>
    /// The underscore keeps ordinary words that also happen to be labels from being reported.
    /// </summary>
    private string? FindWordingFault(TextLabel label) =>
        Placeholder().IsMatch(label.Text) ? "has a raw placeholder"
        : label.Text == UIController.GetDefaultText() ? "stands in for a missing text"
        : label.Text.Contains('_') && _game.Content.Texts.Find(label.Text) != null ? "is a label, not its text"
        : null;

    private static string? FindFittingFault(TextLabel label)
    {
        var text = label.TextBox.Size;
        // For a size of 20 and a line height of 1.2 this is 24. In a rectangle 20 high the limit
        // is then 24 + 12 = 36: text 24 high passes, text 48 high does not.
        var line = label.FontSize * label.LineHeight;
        var plate = Ancestry(label.Object.Parent).FirstOrDefault(above => above.Get<Image>() is { IsEnabled: true, Picture.Borders.IsEmpty: false });
        // The label belongs to the plate if its middle lies on it and no mask comes between them.
        // A caption beside the plate is thus not measured against it.
        var isOnPlate = plate != null && !MasksAround(label.Object).Any(mask => Sight.IsAround(plate, mask)) && AreaOf(plate).Contains(InkOf(label).MidX, InkOf(label).MidY);

        // A single line may be taller than its rectangle; most of a further line may not.
        return label.HasBrokenWord ? "has a word that is broken across lines"
            : text.X > label.Rect.Width + 1 ? "is too wide even at its smallest size"
            : text.Y > Math.Max(label.Rect.Height, line) + (line / 2) ? "has more lines than fit"
            : isOnPlate && SticksOut(InkOf(label), AreaOf(plate!)) ? $"sticks out of '{plate!.Name}'"
            : null;
    }

    // A scroll view may hide its content along the axis on which it scrolls. Things in the world may leave the camera's view.
    private string? FindCut(SceneObject one, SKRect area)
    {
        if (!IsOnScreenCanvas(one) || IsOnMinimap(one))
        {
            return null;
        }

        foreach (var mask in MasksAround(one))
        {
            if (SticksOut(area, AreaOf(mask), mask.GetInParents<ScrollView>()))
            {
                return $"is cut by '{mask.Name}'";
            }

            // Outer masks and the screen are judged on what the inner masks leave visible.
            area = SKRect.Intersect(area, AreaOf(mask));
            // Fully hidden, like a row scrolled out of its list, is no fault. Going on would
            // compare an empty rectangle at 0,0 with the next mask and report a false cut.
            if (area.IsEmpty)
            {
                return null;
            }
        }

        return SticksOut(area, _screen) ? "is off screen" : null;
    }

    private IEnumerable<string> FindOverlaps()
    {
        // Clipping to the masks first keeps the hidden part of a text from counting as an overlap.
        var texts = _front.Select(Sight.LabelOf).OfType<TextLabel>().Select(label => (Label: label, Ink: Clip(label.Object, InkOf(label)))).ToList();
        // Skip pairs each text with later ones, so three texts give 0-1, 0-2 and 1-2, and no pair
        // is reported twice.
        return
            from lower in texts.Index()
            from upper in texts.Skip(lower.Index + 1)
            let common = SKRect.Intersect(lower.Item.Ink, upper.Ink)
            where Math.Min(common.Width, common.Height) > TolerancePixels && !CanScrollAway(lower.Item.Label.Object, upper.Label.Object)
            select $"{Describe(upper.Label)} overlaps {Describe(lower.Item.Label)}";
    }

    private IEnumerable<string> FindPictureFaults()
    {
        // A picture that cannot be loaded logs an error; one that is looked up as optional is silently replaced by this one.
        var fallback = ReloaderManager.Services?.GetDiObject<InjectionContainer>()?.Resolve<IResourceService>()?.GetSync<Picture>("default_ui_image");
        // If the lookup above yields null, just the fallback comparison is off; the two tests for
        // empty pictures still run.
        return _shown.Where(one => (IsEmptyImage(one) || IsEmptySprite(one) || IsFallback(one)) && _sight.IsVisible(one))
            .Select(one => $"{Sight.PathOf(one)} has no picture");

        bool IsFallback(SceneObject one) => fallback != null && (one.Get<Image>()?.Picture == fallback || one.Get<SpriteRenderer>()?.Picture == fallback);
    }

    // A white image without a picture draws nothing, which is intended only for a layer that blocks the screen.
    private bool IsEmptyImage(SceneObject one) => one.Get<Image>() is { IsEnabled: true, Picture: null } image && image.Color == SKColors.White && !BlocksScreen(one);

    // A thing has a sprite and a puppet side by side, and fills one of them.
    private static bool IsEmptySprite(SceneObject one) =>
        one.Get<SpriteRenderer>() is { IsEnabled: true, Picture: null } && (one.Parent ?? one).GetAllInChildren<Drawable>().All(part => part.Bounds.IsEmpty);

    /// <summary>
    /// Small maps are excluded here as well, because FindCut passes them but FindCover would still
    /// test them.
    /// </summary>
    private IEnumerable<string> FindControlFaults() =>
        from control in _front
        where control.Get<Selectable>() is { IsUsable: true } && AreaOf(control) is { Width: > 0, Height: > 0 } && !IsOnMinimap(control)
        let fault = FindCut(control, AreaOf(control)) ?? FindCover(control)
        where fault != null
        select $"{Sight.PathOf(control)} {fault}";

    private string? FindCover(SceneObject control)
    {
        var area = AreaOf(control);
        // The middle of the control is the point tested. If a mask hides it, there is no hit and
        // so no cover.
        var hit = Clip(control, area).Contains(area.MidX, area.MidY) ? _game.Loop.Input.HitAt(new Vector2(area.MidX, area.MidY)) : null;
        // A hit inside the control is its own part. One that is not in _front has index -1 and
        // never counts as lying above.
        var isCovered = hit != null && !Sight.IsAround(control, hit) && _front.IndexOf(hit) > _front.IndexOf(control) && !CanScrollAway(control, hit);
        return isCovered ? $"is covered by {Sight.Describe(hit!)}" : null;
    }

    /// <summary>Finds things of a room that lie behind the name plate of another.</summary>
    private static IEnumerable<string> FindSignFaults()
    {
        if (IIC.Find<IInteractionControl>() is not { TakesTaps: true })
        {
            return [];
        }

        var things = IIC.Get<IEnviromentControl>().CurrentRoom.InteractiveObjects.Where(thing => thing.Obj is { IsActiveInHierarchy: true }).ToList();
        return
            from sign in things
            let plate = AreaOf<PlateTap>(sign.Obj!)
            from thing in things
            let picture = AreaOf<TapActivation>(thing.Obj!)
            let common = SKRect.Intersect(plate, picture)
            where thing != sign && common.Width * common.Height > MostCovered * picture.Width * picture.Height
            select $"The sign of '{sign.InstanceId}' covers {common.Width * common.Height / picture.Width / picture.Height:P0} of '{thing.InstanceId}'";

        // Collider bounds are not pixels, but the check uses a ratio, so the unit cancels out. A
        // missing or disabled collider gives an empty area, which fails the strict comparison and
        // so never reaches the division. For a picture of 2 by 3, a shared 0.5 by 0.5 is 0.25 of
        // 6, about 4 %, and is reported.
        static SKRect AreaOf<T>(SceneObject thing)
            where T : Component => thing.GetInChildren<T>()?.Object.Get<Collider>() is { IsEnabled: true, Bounds: var area }
                ? new SKRect(area.Min.X, area.Min.Y, area.Max.X, area.Max.Y) : SKRect.Empty;
    }

    /// <summary>
    /// Excuses a cover that lies outside the scrolled content when that content reaches beyond its
    /// view: content 900 high in a view of 600 can be moved clear, content of 500 that fits inside
    /// cannot.
    /// </summary>
    private static bool CanScrollAway(SceneObject covered, SceneObject cover) =>
        covered.GetInParents<ScrollView>() is { Content: { } content } scroll
        && !Sight.IsAround(content.Object, cover)
        && SticksOut(AreaOf(content.Object), AreaOf(scroll.Object));

    /// <summary>
    /// Matches "{0}" and the start of "{1:N0}", but not "{name}".
    /// </summary>
    [GeneratedRegex(@"\{\d+[:}]")]
    private static partial Regex Placeholder();
}
