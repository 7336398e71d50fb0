namespace Engine.Sound;

/// <summary>One sound that is being played. All but <see cref="Read"/> belongs to the game's thread.</summary>
internal sealed class Voice(string group, SoundTake take)
{
    // Volumes change within this time, so that nothing clicks.
    private const int SmoothFrames = SoundClip.Rate / 100;

    // A stopped sound fades from full volume to silence in this time, and so does a group that is switched off.
    private const float FadeFrames = SoundClip.Rate / 4f;

    private readonly SoundReader _reader = new(take);
    private float[] _source = [];
    private double _place;
    private float _level = -1;
    private float _groupLevel;
    private volatile float _volume = 1;
    private volatile float _pitch = 1;
    private volatile bool _isLooping;
    private volatile bool _isPaused;
    private volatile bool _isStopping;
    private volatile bool _hasEnded;
    private long _frames;

    public string Group => group;

    public float Volume { set => _volume = Math.Max(0, value); }

    public float Pitch { set => _pitch = Math.Clamp(value, 0.01f, 8); }

    public bool IsLooping { set => _isLooping = value; }

    public bool IsPaused { set => _isPaused = value; }

    /// <summary>Whether it has played to its end.</summary>
    public bool HasEnded => _hasEnded;

    /// <summary>Frames from the start of the take; less than 0 while it waits to begin.</summary>
    public long Place
    {
        get => Interlocked.Read(ref _frames);
        set => (_place, _frames) = (value, value);
    }

    /// <summary>Fades out and is then removed. Ends at once if it has not begun.</summary>
    public void Stop() => _isStopping = true;

    /// <summary>Returns false when the voice has ended.</summary>
    public bool Read(Span<float> output, float groupLevel)
    {
        var frames = output.Length / 2;
        var isStopping = _isStopping;
        var isSilenced = isStopping || _isPaused;
        var change = frames / FadeFrames;
        // No fade-in at the start of a sound.
        _groupLevel = _level < 0 ? groupLevel : Math.Clamp(groupLevel, _groupLevel - change, _groupLevel + change);
        var aim = isSilenced ? 0 : _volume * _groupLevel;
        var level = _level < 0 ? aim : _level;
        if ((isSilenced && level == 0) || (isStopping && _place < 0))
        {
            output.Clear();
            return !isStopping;
        }

        Resample(output, _pitch);
        var step = isStopping ? -1 / FadeFrames : (aim - level) / Math.Min(SmoothFrames, frames);
        for (var index = 0; index < output.Length; index += 2)
        {
            level = step > 0 ? Math.Min(aim, level + step) : Math.Max(aim, level + step);
            output[index] *= level;
            output[index + 1] *= level;
        }

        _level = isStopping ? level : aim;
        return Advance(frames);
    }

    /// <summary>Advances without output. Returns false when the voice has ended.</summary>
    public bool Skip(int frames) => !_isStopping && (_isPaused || Advance(frames));

    private bool Advance(int frames)
    {
        _place += frames * (double)_pitch;
        if (_isLooping && take.Frames > 0 && _place >= take.Frames)
        {
            _place %= take.Frames;
        }

        Interlocked.Exchange(ref _frames, (long)Math.Min(_place, take.Frames));
        _hasEnded = !_isLooping && _place >= take.Frames;
        return !_hasEnded;
    }

    private void Resample(Span<float> output, float pitch)
    {
        var first = (long)Math.Floor(_place);
        var part = _place - first;
        if (pitch == 1 && part == 0)
        {
            _reader.Read(first, _isLooping, output);
            return;
        }

        // One extra frame on each side for four-point interpolation.
        var count = (int)(output.Length / 2 * pitch) + 4;
        if (_source.Length < count * 2)
        {
            _source = new float[count * 2];
        }

        _reader.Read(first == 0 && _isLooping ? take.Frames - 1 : first - 1, _isLooping, _source.AsSpan(0, count * 2));
        for (var frame = 0; frame < output.Length / 2; frame++)
        {
            var place = part + (frame * (double)pitch);
            var index = (int)place;
            var between = (float)(place - index);
            output[frame * 2] = Curve(_source, index * 2, between);
            output[(frame * 2) + 1] = Curve(_source, (index * 2) + 1, between);
        }
    }

    private static float Curve(float[] source, int index, float part)
    {
        var (a, b, c, d) = (source[index], source[index + 2], source[index + 4], source[index + 6]);
        return b + (0.5f * part * (c - a + (part * ((2 * a) - (5 * b) + (4 * c) - d + (part * ((3 * (b - c)) + d - a))))));
    }
}
