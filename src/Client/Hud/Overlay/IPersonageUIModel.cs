using System.Numerics;
using Client.Battle;

namespace Client.Hud;

/// <summary>The overlay above a character: health bar, buff icons, speech bubble and level-up notice.</summary>
public interface IPersonageUIModel
{
    void ChangeVisible(bool show);

    void ChangeMode(bool battle);

    /// <summary>Announces a change of health: positive is healed, negative is lost, 0 is a miss.</summary>
    void UpdateHealth(int health);

    /// <summary>Reports that a buff was added, changed or removed.</summary>
    void UpdateBuffs(IBuffBattleData buff);

    /// <summary>Previews the change of health that the selected ability would cause; 0 removes the preview.</summary>
    void UpdatePrecalculateHealth(int value);

    void UpdateForBattleTurn();

    void ShowBubble(string phrase);

    /// <summary>Mirrors the overlay, so that it reads correctly on a mirrored character.</summary>
    void Revert();

    /// <summary>Opens the character's panel at a position in HUD units.</summary>
    void InfoWindow(Vector2 position);

    void LevelUp(int level);

    /// <summary>Removes the bar and the buff icons; the caller hides the overlay later.</summary>
    void DeathMode();
}
