/*
 * Produces a repeatable number sequence from a seed: the constructor fills and mixes a table, and
 * each Next call advances two positions in it and overwrites one entry. Results therefore depend
 * on the order of calls.
 */
namespace RiziVuder.Logic.Accessors;

/// <summary>
/// Knuth's subtractive generator. The server uses it too, so its sequence must never change, which .NET's own generator does not
/// guarantee.
/// </summary>
internal sealed class SubtractiveRandom
{
    private readonly int[] _seeds = new int[56];
    private int _next;
    private int _nextPair = 21;

    public SubtractiveRandom(int seed)
    {
        // Math.Abs throws for int.MinValue, hence the special case. A seed and its negative give
        // the same sequence.
        var last = 161803398 - (seed == int.MinValue ? int.MaxValue : Math.Abs(seed));
        _seeds[55] = last;
        var value = 1;
        for (var index = 1; index < 55; index++)
        {
            // 21 and 55 share no factor, so the places 21, 42, 8 and so on cover 1 to 54 once
            // each; entry 0 stays unused.
            var place = 21 * index % 55;
            _seeds[place] = value;
            value = Wrap(unchecked(last - value));
            last = _seeds[place];
        }

        for (var round = 0; round < 4; round++)
        {
            for (var index = 1; index < 56; index++)
            {
                _seeds[index] = Wrap(unchecked(_seeds[index] - _seeds[1 + ((index + 30) % 55)]));
            }
        }
    }

    public int Next(int count)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        // The factor is 1 / int.MaxValue, which scales the sample to below 1, so the result stays
        // below count; a count of 0 gives 0.
        return (int)(Sample() * 4.656612875245797e-10 * count);
    }

    private static int Wrap(int value) => value < 0 ? value + int.MaxValue : value;

    private int Sample()
    {
        // Both positions run from 1 to 55 and wrap, so the first draw uses entries 1 and 22.
        _next = _next == 55 ? 1 : _next + 1;
        _nextPair = _nextPair == 55 ? 1 : _nextPair + 1;
        var sample = unchecked(_seeds[_next] - _seeds[_nextPair]);
        return _seeds[_next] = Wrap(sample == int.MaxValue ? sample - 1 : sample);
    }
}
