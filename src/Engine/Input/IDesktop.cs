namespace Engine.Input;

/// <summary>What the interface asks of the window and the system around it.</summary>
public interface IDesktop
{
    string Clipboard { get; set; }

    /// <summary>Typing begins at a field: its place in pixels tells an input method where to show its words.</summary>
    void StartTyping(float left, float top, float width, float height);

    void StopTyping();

    void OpenLink(string address);
}
