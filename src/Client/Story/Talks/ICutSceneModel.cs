using Base;
using RiziVuder.Data;

namespace Client.Story;

/// <summary>What the view of a talk reads.</summary>
public interface ICutSceneModel
{
    /// <summary>The id of the background picture.</summary>
    IObservableValue<string?> Back { get; }

    /// <summary>Index 0 is not used.</summary>
    IReadOnlyList<ISlot> Slots { get; }

    /// <summary>The slot of the last step; 0 before the first.</summary>
    int CurrentSlot { get; }

    void Next();

    void Skip();
}

/// <summary>One place on the stage of a talk.</summary>
public interface ISlot
{
    SlotIcon? Image { get; }

    SlotText? Text { get; }
}

/// <summary>The portrait of a slot.</summary>
/// <param name="IconId">The art id of a puppet, or the name of a picture.</param>
/// <param name="Enable">False for the record that a removal leaves.</param>
/// <param name="Effect">The name of an <see cref="EnableSlotEffect"/> or <see cref="DisableSlotEffect"/>.</param>
public sealed record SlotIcon(string? IconId, bool Enable, string Effect, string? Speaker = null, SlotDirection Direction = SlotDirection.None);

/// <param name="Speed">Characters per second; 0 shows the text immediately.</param>
public sealed record SlotText(string? Text, float Speed);
