/*
 * Collects the position and size settings of one object and writes them to its transform. Take is
 * called for each setting and only stores it, with null standing for values that were not written;
 * Apply then combines them, since the result depends on the parent's layout group and on the
 * finished content. For rectangles, Apply first lets Wish add the layout wishes, then sets anchor,
 * pivot and size, and finally fits or stretches each axis that has no written size.
 */
using System.Numerics;
using Engine.Canvas;
using Engine.Objects;

namespace Engine.Templates;

/// <summary>Reads an object's position and size. Unspecified values come from its content or the available space.</summary>
internal sealed class TemplatePlacement(bool isRectangle)
{
    private Align? _anchor;
    private Vector2? _pivot;
    private Vector3 _at;
    private Vector3? _turn;
    private Vector3? _scale;
    /// <summary>
    /// Width, then height; null is a size that was not written or is "auto".
    /// </summary>
    private float?[] _size = [null, null];
    /// <summary>
    /// Tells a written size, even "auto", from none at all.
    /// </summary>
    private bool _hasSize;
    private bool[] _fills = [false, false];
    private Edges _margin;
    private float[]? _min;
    private float? _max;
    private float[]? _grow;
    private bool _isFree;

    /// <summary>False when the setting says something else about the object.</summary>
    public bool Take(TemplateSetting setting, out string? fault)
    {
        fault = null;
        var text = setting.Value;
        // Other settings leave numbers null, and null matches none of the list patterns below.
        var numbers = setting.Name is "at" or "turn" or "scale" or "pivot" or "min" or "max" or "grow" ? TemplateValues.Numbers(text) : null;
        var isRight = true;
        switch (setting.Name)
        {
            case "at":
                isRight = numbers is { Length: 2 or 3 };
                // Two numbers leave the depth at 0: "10 20" gives (10, 20, 0).
                _at = isRight ? new Vector3(numbers![0], numbers[1], numbers.Length > 2 ? numbers[2] : 0) : default;
                break;
            case "turn":
                isRight = numbers is { Length: 1 or 3 };
                // A single number turns the object about the Z axis.
                _turn = numbers switch { [var turn] => new Vector3(0, 0, turn), [var x, var y, var z] => new Vector3(x, y, z), _ => default };
                break;
            case "scale":
                isRight = numbers is { Length: 1 or 2 };
                // Depth is never scaled: "2" gives (2, 2, 1).
                _scale = numbers switch { [var all] => new Vector3(all, all, 1), [var x, var y] => new Vector3(x, y, 1), _ => Vector3.One };
                break;
            // For an object that is no rectangle this falls to the default case, and the caller is
            // told that the setting was not taken.
            case "size" when isRectangle:
                isRight = ReadSize(text);
                break;
            case "anchor":
                // Dashes and case are ignored, so names can be written with dashes between their
                // words.
                isRight = Enum.TryParse<Align>(text.Replace("-", ""), ignoreCase: true, out var anchor);
                _anchor = anchor;
                break;
            case "pivot":
                isRight = numbers is { Length: 2 };
                _pivot = isRight ? new Vector2(numbers![0], numbers[1]) : null;
                break;
            // A fill with any other text is not a fault here; it returns false, so that it can
            // mean something else about the object.
            case "fill" when isRectangle && text is "x" or "y" or "both" or "no":
                _fills = [text is "x" or "both", text is "y" or "both"];
                break;
            case "margin":
                var margin = TemplateValues.ReadEdges(text);
                isRight = margin != null;
                _margin = margin ?? default;
                break;
            case "min":
                isRight = numbers is { Length: 1 or 2 };
                _min = numbers;
                break;
            case "max":
                isRight = numbers is { Length: 1 };
                _max = numbers?[0];
                break;
            case "grow":
                isRight = numbers is { Length: 1 or 2 };
                _grow = numbers;
                break;
            case "free":
                _isFree = text == "yes";
                break;
            default:
                return false;
        }

        // An invalid value still counts as taken; the fault carries the complaint, while false is
        // kept for settings that do not belong here.
        fault = isRight ? null : $"{setting.Name}: invalid value '{text}'";
        return true;
    }

    /// <summary>Called last, after the content has been built.</summary>
    public void Apply(SceneObject owner)
    {
        // Without a written turn or scale the transform keeps the one it has, whereas the position
        // is always written and is zero by default.
        if (_turn is { } turn)
        {
            owner.Transform.LocalEulerAngles = turn;
        }

        if (_scale is { } scale)
        {
            owner.Transform.LocalScale = scale;
        }

        if (owner.Transform is not RectTransform rect)
        {
            owner.Transform.LocalPosition = _at;
            return;
        }

        // A free object is treated as if its parent had no group, so it is placed by its own
        // anchor and size.
        var group = _isFree ? null : owner.Parent?.Get<LayoutGroup>();
        Wish(owner, group);
        var anchor = _anchor ?? Align.Middle;
        // The vertical part is turned round: a part of 0 gives 1, and 1 gives 0. The pivot uses
        // the same point unless one was written.
        var point = new Vector2(anchor.Part(0), 1 - anchor.Part(1));
        rect.Pivot = _pivot ?? point;
        rect.AnchorMin = rect.AnchorMax = point;
        // An axis without a size gets 0 for now; the steps below fit or stretch it, unless the
        // method returns first.
        rect.SizeDelta = new Vector2(_size[0] ?? 0, _size[1] ?? 0);
        rect.AnchoredPosition = new Vector2(_at.X, _at.Y);
        // Nothing is fitted or stretched inside a layout group, nor for a canvas without a parent
        // that does not override sorting.
        if (group != null || owner.Get<UiCanvas>() is { OverridesSorting: false } && owner.Parent == null)
        {
            return;
        }

        var fitsContent = HasOwnSize(owner);
        // An axis is fitted only if it has no written size, is not filled and the content has a
        // size. With "200 auto" and such content, the width stays 200 and only the height is
        // fitted.
        var fits = (Width: _size[0] == null && !_fills[0] && fitsContent, Height: _size[1] == null && !_fills[1] && fitsContent);
        if (fits.Width || fits.Height)
        {
            owner.Add(new SizeFitter { FitsWidth = fits.Width, FitsHeight = fits.Height });
        }

        // A written size wins over fill, because a sized axis never gets here. Stretching moves
        // both edges by the position: with margins of 10 left and 20 right and an x of 5, the
        // offsets are 15 and -15.
        if (_size[0] == null && !fits.Width)
        {
            rect.AnchorMin = rect.AnchorMin with { X = 0 };
            rect.AnchorMax = rect.AnchorMax with { X = 1 };
            rect.OffsetMin = rect.OffsetMin with { X = _margin.Left + _at.X };
            rect.OffsetMax = rect.OffsetMax with { X = _at.X - _margin.Right };
        }

        // The height is decided apart from the width, so one can stretch while the other is
        // fitted. With margins of 4 below and 6 above and a y of 10, the offsets are 14 and 4.
        if (_size[1] == null && !fits.Height)
        {
            rect.AnchorMin = rect.AnchorMin with { Y = 0 };
            rect.AnchorMax = rect.AnchorMax with { Y = 1 };
            rect.OffsetMin = rect.OffsetMin with { Y = _margin.Bottom + _at.Y };
            rect.OffsetMax = rect.OffsetMax with { Y = _at.Y - _margin.Top };
        }
    }

    /// <summary>
    /// Two words are width and height, and a single one counts for both: "50" gives 50 by 50, "200
    /// auto" gives 200 and null. With three words the whole text is read for each axis and fails as
    /// more than one number.
    /// </summary>
    private bool ReadSize(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        _hasSize = true;
        _size = [null, null];
        for (var axis = 0; axis < 2; axis++)
        {
            var word = words.Length == 2 ? words[axis] : text;
            if (word != "auto")
            {
                if (TemplateValues.Numbers(word) is not [var number])
                {
                    return false;
                }

                _size[axis] = number;
            }
        }

        return words.Length is 1 or 2;
    }

    private void Wish(SceneObject owner, LayoutGroup? group)
    {
        // An object without a parent may be added to a group later.
        var isPlaced = group != null || owner.Parent == null;
        // A size alone needs no layout element when the parent is not a group, because Apply
        // writes it to the rectangle.
        if (_min == null && _max == null && _grow == null && !_isFree && !(isPlaced && _hasSize))
        {
            return;
        }

        // A single grow number works along the group's direction: "2" is a flexible height in a
        // column and a flexible width elsewhere. Two numbers set both axes.
        var isColumn = group is Column;
        // Text can wrap and a group can be squeezed, but a picture with a written width keeps it.
        var isRigid = isPlaced && owner.Get<Graphic>() is not (null or TextLabel) && owner.Get<LayoutGroup>() == null;
        // A minimum height needs a second number in min, while a rigid object without min uses its
        // written width as the minimum.
        owner.Add(new LayoutElement
        {
            PreferredWidth = isPlaced ? _size[0] : null,
            PreferredHeight = isPlaced ? _size[1] : null,
            MinWidth = _min?[0] ?? (isRigid ? _size[0] : null),
            MinHeight = _min is [_, var height] ? height : null,
            MaxWidth = _max,
            FlexibleWidth = _grow is [var x, _] ? x : isColumn ? null : _grow?[0],
            FlexibleHeight = _grow is [_, var y] ? y : isColumn ? _grow?[0] : null,
            IgnoresLayout = _isFree,
        });
    }

    // A picture that can be stretched, or a bare area, fills the available space.
    private static bool HasOwnSize(SceneObject owner)
    {
        foreach (var component in owner.Components)
        {
            // An image is judged by its own answer alone, but one other component with a size is
            // enough for the object.
            if (component is Image image ? image.HasOwnSize : component is ILayoutSource)
            {
                return true;
            }
        }

        return false;
    }
}
