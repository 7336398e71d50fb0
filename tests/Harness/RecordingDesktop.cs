using Engine.Input;

namespace Harness;

/// <summary>Stands in for the operating system and records the links that the game opens.</summary>
public sealed class RecordingDesktop : IDesktop
{
    private readonly List<string> _openedLinks = [];

    public IReadOnlyList<string> OpenedLinks => _openedLinks;

    public string Clipboard { get; set; } = "";

    public void OpenLink(string address) => _openedLinks.Add(address);

    public void StartTyping(float left, float top, float width, float height)
    {
    }

    public void StopTyping()
    {
    }
}
