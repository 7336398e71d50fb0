using Engine.Text;
using RiziVuder.Logic.Static;

namespace Client.Explorer;

/// <summary>Texts, emoji and drop notices for the stage scene.</summary>
public interface IUXData
{
    (string? text, Font? font) GetText(string label);

    event Action<List<IDropData>>? DropFell;

    event Action<int>? UnitLevelUp;

    IEmoji? GetEmoji(int id);
}

/// <summary>One gain, as the scene shows it.</summary>
public interface IDropData
{
    string? IconOrvanId { get; }

    int Count { get; }

    string? BackOrvanId { get; }
}
