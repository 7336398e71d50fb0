/*
 * Checks the JSON reader and writer from three sides: exact text for known objects, exact errors
 * for bad input, and agreement with the platform's own parsers on random input. Sample covers the
 * supported member kinds and is filled without any reading code of its own, while Link reads its
 * members by hand through IJsonReadable. The random tests use fixed seeds, so a failure repeats on
 * the next run.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;
using Base;
using RiziVuder.Data;

namespace Logic.Tests;

public class JsonTests
{
    /// <summary>
    /// Both the input and the expected output, so members stand in the order in which Sample
    /// declares them. Huge is 2^53 + 1, which a double cannot hold; it is written as a string,
    /// while the smaller Long stays a plain number. The raw literal keeps its backslashes, so the
    /// escapes reach the reader undecoded.
    /// </summary>
    private static readonly string Full = """
        {"Whole":-7,"Long":1700000000,"Huge":"9007199254740993","Single":33.333332,"Double":1E-05,"Flag":true,
        "Text":"\u041B\u0435\u0441\u003C1 \"\\\b\t\n\f\r\u0001\uD800/","Kind":"Ultimate","None":null,"Maybe":3,"List":[1,2],
        "Nested":{"Whole":0,"Long":0,"Huge":0,"Single":0,"Double":0,"Flag":false,"Text":null,"Kind":"None","None":null,
        "Maybe":null,"List":null,"Nested":null,"ByKind":null,"Any":null,"key":null},
        "ByKind":{"BaseAttack":1.5},"Any":{"a":1,"b":"x","c":true,"d":0.5,"e":4294967296,"f":[null]},"key":""}
        """.Replace("\n", "");

    [Fact]
    public void AClassIsReadAndWrittenByteForByte()
    {
        var read = Json.Read<Sample>(Full)!;

        Assert.Equal(Full, Json.Write(read));
        Assert.Equal(("Лес<1 \"\\\b\t\n\f\r\u0001\uD800/", 9007199254740993, AbilityType.Ultimate), (read.Text, read.Huge, read.Kind));
        // Untyped numbers take the narrowest fitting type seen here: 1 becomes an int, 4294967296
        // (2^32) a long and 0.5 a double. Take(5) leaves out the nested list.
        Assert.Equal([1, "x", true, 0.5, 4294967296L], read.Any!.Values.Take(5));
    }

    [Fact]
    public void ReadingIsStrictAboutNamesAndLenientAboutValues()
    {
        // The lower-case "whole" and the unknown object are skipped, including the Whole inside
        // it. Of the two real Whole entries the later wins, so 3.0 gives way to "4". Kind accepts
        // the number 3, 1e3 fits a long, and the escaped name decodes to Text. The nulls and the
        // underflowing 1e-400 only have to be accepted.
        var read = Json.Read<Sample>("""
            { "whole": 1, "Unknown": { "Whole": [ { "Whole": 2 } ] }, "Whole": 3.0, "Whole": "4", "Kind": 3, "Long": 1e3,
              "\u0054ext": "a", "Flag": null, "Single": null, "Double": 1e-400 }
            """)!;

        Assert.Equal((4, AbilityType.Ultimate, 1000L, "a"), (read.Whole, read.Kind, read.Long, read.Text));
    }

    [Theory]
    [InlineData("{\n\"Nested\":{\"List\":[1,\n2,x]}}", 3, "Nested.List[2]")]
    [InlineData("{\"Whole\":1.5}", 1, "Whole")]
    [InlineData("{\"Whole\":2147483648}", 1, "Whole")]
    [InlineData("{\"Long\":\"seven\"}", 1, "Long")]
    [InlineData("{\"Kind\":\"ultimate\"}", 1, "Kind")]
    [InlineData("{\"Text\":7}", 1, "Text")]
    [InlineData("{\"Nested\":7}", 1, "Nested")]
    [InlineData("{\"ByKind\":{\"Nobody\":1}}", 1, "ByKind.Nobody")]
    [InlineData("{\"Text\":\"a\"", 1, "Text")]
    [InlineData("{} {}", 1, "")]
    public void InvalidInputIsReportedWithLineAndPath(string text, int line, string path)
    {
        var fault = Assert.Throws<JsonFormatException>(() => Json.Read<Sample>(text));

        Assert.Equal((line, path), (fault.Line, fault.Path));
    }

    [Fact]
    public void NestingDepthIsUnlimited()
    {
        // Deep enough to exhaust a default thread stack if each level cost a nested call. The same
        // text goes through typed reading, skipping and untyped reading.
        const int depth = 200_000;
        var text = string.Concat(Enumerable.Repeat("{\"next\":", depth)) + "null" + new string('}', depth);
        var reader = new JsonReader(Encoding.UTF8.GetBytes(text));

        var found = 0;
        // Walks the chain in a loop; the innermost null ends it, so the count must equal the
        // depth.
        for (var link = reader.ReadRecord<Link>(); link != null; link = link.Next)
        {
            found++;
        }

        Assert.Equal(depth, found);
        new JsonReader(Encoding.UTF8.GetBytes(text)).Skip();
        Assert.NotNull(Json.Read<object>(text));
    }

    [Fact]
    public void ReferenceCycleIsRejected()
    {
        var endless = new Sample();
        endless.Nested = endless;

        Assert.Throws<InvalidOperationException>(() => Json.Write(endless));
    }

    [Fact]
    public void OnlyValidJsonIsAccepted()
    {
        var random = new Random(1);
        var letters = "{}[]:,\"\\ue0123-+.truefalsn \n\t\u0001";
        for (var round = 0; round < 30_000; round++)
        {
            var text = new StringBuilder("""{"a":[1,-2.5e+3,"x\u00e9\n"],"b":{"c":true,"d":null},"e":[],"f":{}}""");
            for (var changes = random.Next(4); changes > 0; changes--)
            {
                // Up to three characters are overwritten, mostly with ones that matter to JSON
                // syntax, so the text stays close to valid. With no changes it stays valid, which
                // exercises the accepting side too.
                text[random.Next(text.Length)] = letters[random.Next(letters.Length)];
            }

            var bytes = Encoding.UTF8.GetBytes(text.ToString());
            Assert.True(IsAccepted(bytes) == IsValid(bytes), text.ToString());
        }

        static bool IsValid(byte[] text)
        {
            try
            {
                using var _ = JsonDocument.Parse(text);
                return true;
            }
            catch (JsonException)
            {
                return false;
            }
        }

        static bool IsAccepted(byte[] text)
        {
            try
            {
                var reader = new JsonReader(text);
                reader.Skip();
                // Skip consumes a single value, so leftovers need this check: if the first brace
                // became 0, the value could end right there.
                reader.End();
                return true;
            }
            catch (JsonFormatException)
            {
                return false;
            }
        }
    }

    [Fact]
    public void NumbersRoundTripExactly()
    {
        var random = new Random(2);
        for (var round = 0; round < 30_000; round++)
        {
            // The random shift varies the magnitude, from below 2 up to below 2^62, so short and
            // long digit strings both occur.
            var digits = random.NextInt64(1L << random.Next(1, 63)).ToString(CultureInfo.InvariantCulture);
            var text = (random.Next(2) == 0 ? "-" : "") + digits + "." + random.Next(100_000) + (random.Next(4) == 0 ? "e" + random.Next(-30, 18) : "");

            Assert.Equal(double.Parse(text, CultureInfo.InvariantCulture), Json.Read<double>(text));
            // Compared with a direct float parse, because rounding to double first and then to
            // float can give a different last bit.
            Assert.Equal(float.Parse(text, CultureInfo.InvariantCulture), Json.Read<float>(text));
        }
    }

    public sealed class Sample
    {
        public int Whole;
        public long Long;
        public long Huge;
        public float Single;
        public double Double;
        public bool Flag;
        public string? Text;
        public AbilityType Kind;
        public string? None;
        public int? Maybe;
        public List<int>? List;
        public Sample? Nested;
        public Dictionary<AbilityType, double>? ByKind;
        public SlotMap<string, object>? Any;

        [JsonName("key")]
        public string? Renamed;
    }

    public sealed class Link : IJsonReadable
    {
        public Link? Next;

        public void ReadMembers(JsonReader reader)
        {
            // Takes whatever name comes as the link, which is enough because the test text
            // contains no other member.
            while (reader.NextMember())
            {
                Next = reader.ReadRecord<Link>();
            }
        }
    }
}
