using Engine.Canvas;
using Engine.Objects;
using Engine.Templates;

namespace Client.Framework.Widgets;

public static class TemplateExtensions
{
    /// <summary>Creates a copy out of sight and destroys it: the next one takes a fraction of the time.</summary>
    public static void TryOut(this Template template, SceneObject parent)
    {
        var hidden = new SceneObject("rehearsal", parent, parent.Transform is RectTransform ? new RectTransform() : null);
        hidden.SetActive(false);
        template.Create(hidden);
        hidden.Destroy();
    }
}
