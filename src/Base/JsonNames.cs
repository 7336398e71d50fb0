using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace Base;

/// <summary>Maps a name's bytes to its index in a fixed list, so a reader can switch on it.</summary>
public sealed class JsonNames
{
    private readonly byte[][] _names;
    private readonly short[] _slots;

    /// <summary>If a name appears twice, the first index wins.</summary>
    public JsonNames(params ReadOnlySpan<string> names)
    {
        _names = new byte[names.Length][];
        _slots = new short[BitOperations.RoundUpToPowerOf2((uint)names.Length + 1) * 2];
        for (var index = 0; index < names.Length; index++)
        {
            var name = Encoding.UTF8.GetBytes(names[index]);
            _names[index] = name;
            if (Find(name) < 0)
            {
                var slot = Slot(name);
                while (_slots[slot] != 0)
                {
                    slot = (slot + 1) & (_slots.Length - 1);
                }

                // Zero marks an empty slot.
                _slots[slot] = (short)(index + 1);
            }
        }
    }

    /// <summary>Returns the index in the list, or -1.</summary>
    public int Find(ReadOnlySpan<byte> name)
    {
        var slots = _slots;
        for (var slot = Slot(name); slots[slot] != 0; slot = (slot + 1) & (slots.Length - 1))
        {
            var index = slots[slot] - 1;
            if (name.SequenceEqual(_names[index]))
            {
                return index;
            }
        }

        return -1;
    }

    private int Slot(ReadOnlySpan<byte> name)
    {
        // The first bytes, last bytes and length distinguish nearly all names.
        ulong begin, end;
        if (name.Length >= 8)
        {
            begin = BinaryPrimitives.ReadUInt64LittleEndian(name);
            end = BinaryPrimitives.ReadUInt64LittleEndian(name[^8..]);
        }
        else if (name.Length >= 4)
        {
            begin = BinaryPrimitives.ReadUInt32LittleEndian(name);
            end = BinaryPrimitives.ReadUInt32LittleEndian(name[^4..]);
        }
        else
        {
            begin = name.Length == 0 ? 0ul : name[0];
            end = name.Length == 0 ? 0ul : name[^1] | ((ulong)name[name.Length / 2] << 8);
        }

        var mixed = ((begin * 0x9E3779B97F4A7C15) ^ BitOperations.RotateLeft(end, 29) ^ (ulong)name.Length) * 0xD6E8FEB86659FD93;
        return (int)(mixed >> 40) & (_slots.Length - 1);
    }
}
