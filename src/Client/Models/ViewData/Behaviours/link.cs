using Engine.Canvas;
using Engine.Loop;
using Engine.Objects;

namespace Client.Models;

/// <summary>Opens the link under a click on a text.</summary>
#pragma warning disable CS8981 // The name is all lower case.
public class link : Component, IPointerClick
#pragma warning restore CS8981
{
    private readonly TextLabel _textMessage = null!;

    public void OnPointerClick(PointerData pointer)
    {
        // On a desktop any other scheme, or a path, could start a program.
        if (_textMessage.LinkAt(pointer.Position) is { } address
            && Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" or "mailto")
        {
            Object.Loop.Input.Desktop.OpenLink(address);
            EngineLog.Log($"Open link {address}");
        }
    }
}

/// <summary>The same for templates, in which a component's name must begin with a capital.</summary>
public sealed class LinkOpener : link;
