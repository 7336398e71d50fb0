/*
 * Fills a template library with this assembly's types, the on-demand component pairs and the
 * attribute short forms, which let a state in a template describe a change without writing out a
 * SetItemStateTransitionData.
 */
using Client.Framework.Widgets;
using Client.Framework.Windows.States;
using Engine.Canvas;
using Engine.Templates;

namespace Client.Framework.Windows;

/// <summary>Registers the game's components and attribute short forms with the template library.</summary>
public static class ViewTemplates
{
    public static void Register(TemplateLibrary templates)
    {
        templates.AddTypes(typeof(ViewTemplates).Assembly);
        templates.AddOnDemand<LogicTextComponent, TextLabel>();
        templates.AddOnDemand<ItemView, RectTransform>();

        // <State id="Free" shows="#free" hides="#price" color="#label accent"/>
        AddShortForm("shows", nameof(SetItemStateTransitionData.EnableObjects));
        AddShortForm("hides", nameof(SetItemStateTransitionData.DisableObjects));
        AddShortForm("color", nameof(SetItemStateTransitionData.Color));
        AddShortForm("picture", nameof(SetItemStateTransitionData.Sprites));

        // Only the first letter is lowered, so EnableObjects is registered as "enableObjects". The
        // callers use nameof, so renaming a member changes the registered name with it.
        void AddShortForm(string attribute, string member) =>
            templates.AddShortForm(typeof(StateTransitionContainer.State), attribute, typeof(SetItemStateTransitionData), char.ToLowerInvariant(member[0]) + member[1..]);
    }
}
