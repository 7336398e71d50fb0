using Client.Explorer;
using Engine.Canvas;
using Engine.Objects;

namespace Client.Scenes;

/// <summary>Shifts its object sideways so that a plate or bubble in it is not cut by the screen's edge while its owner is in view.</summary>
public sealed class KeepInView : Component
{
    private readonly RectTransform _content = null!;

    /// <summary>Free space on either side of the content, which also covers parts that stick out of it.</summary>
    private readonly float _margin = 0;

    /// <summary>Whether the content also keeps out of the bands at the screen's edges, where a press walks.</summary>
    private readonly bool _clearsEdges = false;

    protected override void OnLateUpdate()
    {
        if (!_content.Object.IsActive || IIC.Find<IRuntimeDataStorage>()?.Get<StageCamera>() is not { } camera)
        {
            return;
        }

        // Once the owner has left the view the content follows it out.
        var owner = Object.Parent!.Transform.Position.X;
        var center = camera.KeepInView(owner, 0) + _content.LocalPosition.X;
        var edges = _clearsEdges ? camera.Camera.ViewSize.X * IIC.Get<IExplorerData>().Game.MotionScreenBoard : 0;
        var width = _content.Width + (2 * (_margin + edges));
        Transform.LocalPosition = Transform.LocalPosition with { X = camera.KeepInView(center, width) - center };
    }
}
