using System.Runtime.CompilerServices;

namespace Base;

/// <summary>Caches an enum's members by name for all readers.</summary>
internal static class JsonEnum<T>
    where T : struct, Enum
{
    private static readonly JsonNames Names = new(Enum.GetNames<T>());
    private static readonly T[] Values = Enum.GetValues<T>();

    public static bool TryParse(ReadOnlySpan<byte> name, out T value)
    {
        var index = Names.Find(name);
        value = index < 0 ? default : Values[index];
        return index >= 0;
    }

    public static T FromNumber(int number) => Unsafe.SizeOf<T>() == sizeof(int)
        ? Unsafe.BitCast<int, T>(number)
        : throw new NotSupportedException($"{typeof(T)} must have a 32-bit underlying type");
}
