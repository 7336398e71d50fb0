using Engine.Objects;

namespace Client.Models;

/// <summary>Lets a template show and hide the two top panels of a gacha window.</summary>
public sealed class GachaTopPanel : Component
{
    public SceneObject TopLeftPanel { get; set; } = null!;

    public SceneObject TopRightPanel { get; set; } = null!;

    public void topPanelsOpen() => SetActive(true);

    public void topPanelsClose() => SetActive(false);

    private void SetActive(bool isActive)
    {
        TopLeftPanel.SetActive(isActive);
        TopRightPanel.SetActive(isActive);
    }
}
