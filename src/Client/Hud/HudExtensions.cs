using System.Numerics;
using Client.Scenes;
using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;
using Engine.Templates;

namespace Client.Hud;

/// <summary>Small operations on canvas objects that several HUD views need.</summary>
internal static class HudExtensions
{
    /// <summary>Creates a copy under the object that contains the template.</summary>
    public static SceneObject Copy(this Template template) => template.Create(template.Parent);

    /// <summary>Creates a copy behind the earlier ones, destroys it after some seconds and returns its label.</summary>
    public static TextLabel FloatText(this Template template, float seconds = 2)
    {
        var copy = template.Copy();
        copy.SetAsFirstSibling();
        copy.Destroy(afterSeconds: seconds);
        return copy.GetInChildren<TextLabel>(includeInactive: true)!;
    }

    public static Image ChildImage(this SceneObject parent, int index) => parent.Children[index].Get<Image>()!;

    public static void SetAlpha(this Graphic graphic, float alpha) => graphic.Color = graphic.Color.WithAlpha((byte)MathF.Round(alpha * 255));

    public static IEnumerator<Wait?> FadeTo(this CanvasGroup group, float from, float to, float seconds)
    {
        group.Alpha = from;
        return TweenUtils.Float(from, to, seconds, alpha => group.Alpha = alpha);
    }

    /// <summary>Moves to a marker with the same parent. The anchors are copied too, so the place survives a resize of the window.</summary>
    public static void MoveTo(this RectTransform rect, RectTransform marker)
    {
        rect.AnchorMin = marker.AnchorMin;
        rect.AnchorMax = marker.AnchorMax;
        rect.AnchoredPosition = marker.AnchoredPosition;
    }

    /// <summary>The position of a popup's marker, as the popup commands take it.</summary>
    public static Vector3 ToPopupPosition(this RectTransform marker) => new(IIC.Get<IUIController>().TransformPoint(marker), 0);
}
