/*
 * Builds a scene from a place's layers and points, lets it run for a while and writes what the
 * camera sees. The left edge of the view is settled first, because both the camera and the shift
 * of each layer depend on it. Sorting orders put the things between the far layers and the near
 * ones.
 */
using System.Numerics;
using Engine.Animation;
using Engine.Assets;
using Engine.Graphics;
using Engine.Objects;
using SkiaSharp;

namespace Preview.Commands;

/// <summary>Draws a room with all that stands in it, as the view sees it from one place.</summary>
internal sealed class PlaceCommand : IPreviewCommand
{
    public string Name => "place";

    public string Usage => "NAME [--at X of the view's left edge] [--time SECONDS]";

    public int Run(PreviewArguments arguments)
    {
        using var stage = new PreviewStage(arguments);
        if (arguments.Words is not [var name] || !stage.Assets.Has<Place>(name))
        {
            Console.Error.WriteLine("There is no such place");
            return 1;
        }

        var place = stage.Assets.Get<Place>(name);
        var camera = new SceneObject("Camera").Add(new Camera());
        // The game never looks beyond the end of a room.
        var end = place.Points.FirstOrDefault(point => point.Name == "right")?.X ?? float.PositiveInfinity;
        // With the end at 3000 and a view 1920 wide, asking for 2000 gives 1080. Zero is applied
        // last, so a room narrower than the view still starts at its left edge.
        var left = Math.Max(0, Math.Min(arguments.Number("at", 0), end - camera.ViewSize.X));
        camera.Transform.LocalPosition = new Vector3(left + (camera.ViewSize.X / 2), 540, 0);
        foreach (var (order, layer) in place.Layers.Index())
        {
            // Layers take the even orders 0, 2, 4, which leaves an odd one free above each for the
            // things.
            var sprite = new SceneObject(layer.Name).Add(new SpriteRenderer { Picture = stage.Assets.Get<Picture>(layer.Picture), SortingOrder = order * 2 });
            // A layer with a Travel of 0 stays put in the world, and one of -1 moves along with
            // the view. The height is turned over, as pivots count down from the top of 1080.
            sprite.Transform.LocalPosition = new Vector3((-layer.Travel * left) + layer.PivotX, 1080 - layer.PivotY, 0);
        }

        // Things stand on the ground, behind what is near.
        var ground = (place.Layers.Index().LastOrDefault(layer => layer.Item.Travel <= 0).Index * 2) + 1;
        foreach (var point in place.Points.Where(point => point is { Picture: not null, Name: not "air" }))
        {
            foreach (var (index, picture) in point.Picture!.Split(' ').Index())
            {
                // An effect may have the name of a thing.
                Drawable shown = stage.Assets.Has<Puppet>(picture) && stage.Assets.Get<Puppet>(picture).Shape.Effect == null
                    ? new PuppetRenderer { Puppet = stage.Assets.Get<Puppet>(picture) }
                    : new SpriteRenderer { Picture = stage.Assets.Get<Picture>(picture) };
                // If the layers' Travel values are -0.5, 0 and 0.3, the last one not above zero
                // has index 1, so things get 3, between orders 2 and 4.
                shown.SortingOrder = ground;
                // Several pictures in one point stand 210 apart: from 500 the second is at 710.
                new SceneObject(picture).Add(shown).Transform.LocalPosition = new Vector3(point.X + (index * 210), point.Y, 0);
            }
        }

        stage.Advance(arguments.Number("time", 1));
        stage.Write(arguments.Output, SKColors.Black);
        return 0;
    }
}
