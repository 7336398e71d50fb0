/*
 * Applies a state to scene objects in one step and then invokes the callback at once. The data
 * class lists the targets, and Execute reads them with the direction set through SetActive.
 * Visibility, enabled components and interactability are written in both directions, whereas
 * colours, pictures and shades are written only on entry.
 */
using Engine.Assets;
using Engine.Canvas;
using Engine.Graphics;
using Engine.Objects;
using SkiaSharp;

namespace Client.Framework.Windows.States;

/// <summary>Shows, hides, switches and recolours objects. Colours and pictures are kept when the state is left.</summary>
public sealed class SetItemStateTransitionData : BasicTransitionData<SetItemStateTransition, SetItemStateTransitionData>
{
    public List<SceneObject> EnableObjects { get; } = [];

    public List<SceneObject> DisableObjects { get; } = [];

    public List<ColorItem> Color { get; } = [];

    public List<ColorText> Text { get; } = [];

    public List<SpriteItem> Sprites { get; } = [];

    public List<MaterialItem> Materials { get; } = [];

    public List<Component> Behaviours { get; } = [];

    public List<InteractiveItem> Selectable { get; } = [];

    public sealed class ColorItem
    {
        public Graphic? Image { get; set; }

        public SKColor Color { get; set; }
    }

    public sealed class ColorText
    {
        public TextLabel? Text { get; set; }

        public SKColor Color { get; set; }
    }

    public sealed class SpriteItem
    {
        public Image? Image { get; set; }

        /// <summary>
        /// Holds a picture, not a colour.
        /// </summary>
        public Picture? Color { get; set; }
    }

    public sealed class MaterialItem
    {
        public Image? Image { get; set; }

        public Shade Material { get; set; }
    }

    public sealed class InteractiveItem
    {
        public Selectable? Object { get; set; }

        public bool Value { get; set; }
    }
}

public sealed class SetItemStateTransition : DirectedTransition<SetItemStateTransitionData>
{
    public override void Execute(Action? callback)
    {
        Data.EnableObjects.ForEach(one => one.SetActive(_isActive));
        Data.Behaviours.ForEach(one => one.IsEnabled = _isActive);
        // Entering sets Value and leaving sets its opposite. With Value false, entering gives
        // false == true, so not interactable, and leaving gives false == false, so interactable.
        Data.Selectable.ForEach(item => item.Object!.Interactable = item.Value == _isActive);
        // Runs after EnableObjects, so an object in both lists ends up hidden on entry and shown
        // on leaving.
        Data.DisableObjects.ForEach(one => one.SetActive(!_isActive));
        if (_isActive)
        {
            Data.Color.ForEach(item => item.Image!.Color = item.Color);
            Data.Text.ForEach(item => item.Text!.Color = item.Color);
            Data.Sprites.ForEach(item => item.Image!.Picture = item.Color);
            Data.Materials.ForEach(item => item.Image!.Shade = item.Material);
        }

        callback?.Invoke();
    }
}
