using System.Runtime;
using Base;
using RiziVuder.Client.Internal.Static;

namespace RiziVuder.Logic.Static;

/// <summary>Reads the design data of one language.</summary>
public static class StaticDataReader
{
    // What records and views take, measured on scripts, which are most of it.
    private const int BytesPerLetter = 9;

    /// <summary>The records; any number of views can be built over them. A fault in the text names line and field.</summary>
    public static S_Internal_StaticData Read(byte[] document) => Run(document.Length, () => Json.Read<S_Internal_StaticData>(document)!);

    public static IStaticData Build(S_Internal_StaticData records)
    {
        var data = new Internal_StaticData();
        records.Init();
        data.InitSingle(records);
        return data;
    }

    public static IStaticData ReadAndBuild(byte[] document) => Run(document.Length, () => Build(Json.Read<S_Internal_StaticData>(document)!));

    /// <summary>Nothing that is read here can go before the game ends, so looking for garbage in between only takes time: up to half of it.</summary>
    private static T Run<T>(int letters, Func<T> read)
    {
        var isPaused = TryPauseCollections((long)letters * BytesPerLetter);
        try
        {
            return read();
        }
        finally
        {
            // Off again by itself when the memory was not enough.
            if (isPaused && GCSettings.LatencyMode == GCLatencyMode.NoGCRegion)
            {
                GC.EndNoGCRegion();
            }
        }
    }

    private static bool TryPauseCollections(long bytes)
    {
        try
        {
            return GCSettings.LatencyMode != GCLatencyMode.NoGCRegion && GC.TryStartNoGCRegion(Math.Max(bytes, 1));
        }
        catch (ArgumentOutOfRangeException)
        {
            // More than this machine could ever hold back.
            return false;
        }
    }
}
