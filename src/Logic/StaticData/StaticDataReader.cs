using Base;
using RiziVuder.Client.Internal.Static;

namespace RiziVuder.Logic.Static;

/// <summary>Reads the design data of one language.</summary>
public static class StaticDataReader
{
    /// <summary>Returns the records; any number of views can be built over them. A parse error names the line and field.</summary>
    public static S_Internal_StaticData Read(byte[] document) => Json.Read<S_Internal_StaticData>(document)!;

    public static IStaticData Build(S_Internal_StaticData records)
    {
        var data = new Internal_StaticData();
        records.Init();
        data.InitSingle(records);
        return data;
    }

    public static IStaticData ReadAndBuild(byte[] document) => Build(Read(document));
}
