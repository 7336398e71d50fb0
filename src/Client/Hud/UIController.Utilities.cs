using Client.Framework.Resources;
using Client.Scenes;
using Engine.Assets;
using Engine.Canvas;
using Engine.Loop;
using Engine.Text;

namespace Client.Hud;

/// <summary>Text, picture and size helpers that the HUD views and other scene parts share.</summary>
public sealed partial class UIController
{
    private const string DefaultText = "<color=red>Текст не установлен в админке</color>";
    private const string DefaultImageName = "default_ui_image";

    public static string GetDefaultText() => DefaultText;

    public static Picture? GetDeafultImage() => IIC.Get<IResourceService>().GetSync<Picture>(DefaultImageName);

    /// <summary>Returns null when there is no such picture.</summary>
    public static Picture? FindImage(string? id, ResourceType type = ResourceType.Default) =>
        string.IsNullOrEmpty(id) ? null : IIC.Get<IResourceService>().GetSync<Picture>(ResourceUtility.BuildId(id, type), isNeed: false);

    public static Picture? GetImageOrDefault(string? id, ResourceType type = ResourceType.Default) => FindImage(id, type) ?? GetDeafultImage();

    /// <summary>Shows the text through the style's format. Either may be missing; without both the label shows a red placeholder.</summary>
    public static void SetTextWithStyle(TextLabel widget, string? text, (string? format, Font? font) textStyle)
    {
        widget.Text = (textStyle.format, text) switch
        {
            (null or "", null or "") => DefaultText,
            (null or "", _) => text,
            (_, null or "") => textStyle.format,
            _ => string.Format(textStyle.format, text),
        };
        widget.Font = textStyle.font ?? widget.Font;
    }

    /// <summary>Shows the style's format filled with the data, or the red placeholder when either is missing.</summary>
    public static void SetDataTextWidthStyle(TextLabel widget, (string? format, Font? font) textStyle, params object[] data)
    {
        widget.Text = data.Length > 0 && !string.IsNullOrEmpty(textStyle.format) ? string.Format(textStyle.format, data) : DefaultText;
        widget.Font = textStyle.font ?? widget.Font;
    }

    public static void SetWidgetWidth(RectTransform rect, float width) => rect.Width = width;

    public static void SetWidgetHeight(RectTransform rect, float height) => rect.Height = height;

    /// <summary>Returns a coroutine that activates the group, fades it in and then makes it interactable.</summary>
    public static IEnumerator<Wait?> OpenWindow(CanvasGroup window, float time)
    {
        window.Object.SetActive(true);
        yield return Wait.For(window.FadeTo(0, 1, time));
        window.Interactable = true;
    }

    /// <summary>Returns a coroutine that locks the group, fades it out and then deactivates it.</summary>
    public static IEnumerator<Wait?> CloseWindow(CanvasGroup window, float time)
    {
        window.Interactable = false;
        yield return Wait.For(window.FadeTo(1, 0, time));
        window.Object.SetActive(false);
    }
}
