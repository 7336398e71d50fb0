using Client.Framework.App;
using Systems.Contracts;

namespace Client.Framework.Windows.States;

/// <summary>Plays the sounds of audio transitions.</summary>
public interface ITransitionSounds
{
    /// <summary>Returns false and plays nothing when there is no such sound.</summary>
    bool Play(string id);
}

public sealed class AudioTransitionData : BasicTransitionData<AudioTransition, AudioTransitionData>, IInjecteble
{
    /// <summary>If set, the transition plays no sound.</summary>
    public bool IsRandomSet { get; set; }

    public string Id { get; set; } = "";

    internal ITransitionSounds? Sounds { get; private set; }

    [Inject]
    public void Init(ITransitionSounds? sounds = null) => Sounds = sounds;
}

public sealed class AudioTransition : DirectedTransition<AudioTransitionData>
{
    public override void Execute(Action? callback)
    {
        if (!Data.IsRandomSet)
        {
            Data.Sounds?.Play(Data.Id);
        }

        callback?.Invoke();
    }
}
