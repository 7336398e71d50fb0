namespace Engine.Input;

/// <summary>The window and system services that the UI needs.</summary>
public interface IDesktop
{
    string Clipboard { get; set; }

    /// <summary>Starts text input. The field's rectangle, in pixels, positions the input method's candidate window.</summary>
    void StartTyping(float left, float top, float width, float height);

    void StopTyping();

    void OpenLink(string address);
}
