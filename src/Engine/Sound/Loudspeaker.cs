using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Engine.Loop;
using SDL;
using static SDL.SDL3;

namespace Engine.Sound;

/// <summary>
/// Plays a mixer on the audio device. Without a sound card the game plays on in silence, and its sounds still end in time.
/// </summary>
public sealed unsafe class Loudspeaker : IDisposable
{
    private readonly GCHandle _self;
    private readonly SDL_AudioStream* _stream;
    private SoundMixer? _mixer;
    private float[] _buffer = new float[4096];

    /// <summary>Opens the device, which can take a tenth of a second. It stays silent until <see cref="Play"/>.</summary>
    public Loudspeaker()
    {
        _self = GCHandle.Alloc(this);
        _stream = Open();
        if (_stream == null)
        {
            EngineLog.Warning($"Cannot open the audio device: {SDL_GetError()}");
        }
    }

    public void Play(SoundMixer mixer)
    {
        _mixer = mixer;
        if (_stream != null)
        {
            SDL_ResumeAudioStreamDevice(_stream);
        }
    }

    private SDL_AudioStream* Open()
    {
        AlsaReports.Silence();
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            return null;
        }

        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SoundClip.Rate };
        var stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(_self));
        if (stream == null)
        {
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }

        return stream;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint self, SDL_AudioStream* stream, int neededBytes, int totalBytes) =>
        ((Loudspeaker)GCHandle.FromIntPtr(self).Target!).Feed(stream, neededBytes);

    private void Feed(SDL_AudioStream* stream, int neededBytes)
    {
        try
        {
            var length = neededBytes / sizeof(float) / 2 * 2;
            if (_buffer.Length < length)
            {
                _buffer = new float[length];
            }

            _mixer!.Read(_buffer.AsSpan(0, length));
            fixed (float* samples = _buffer)
            {
                SDL_PutAudioStreamData(stream, (nint)samples, length * sizeof(float));
            }
        }
        catch (Exception fault)
        {
            // The caller is the system's audio thread, so nothing above could catch this.
            EngineLog.Exception(fault);
        }
    }

    public void Dispose()
    {
        if (_stream != null)
        {
            SDL_DestroyAudioStream(_stream);
            _mixer?.IsHeard = false;
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }

        _self.Free();
    }
}
