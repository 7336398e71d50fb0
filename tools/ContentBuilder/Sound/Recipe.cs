using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace ContentBuilder.Sound;

/// <summary>A sound as it is written in <c>content/sounds/</c>. <c>docs/art/sound.md</c> describes the fields.</summary>
internal sealed record Recipe
{
    public required string Kind { get; init; }

    public string About { get; init; } = "";

    public double Gain { get; init; }

    public double[]? Room { get; init; }

    public double? Seconds { get; init; }

    public bool Loop { get; init; }

    public int Takes { get; init; } = 1;

    public JsonObject[] Layers { get; init; } = [];

    public double Tempo { get; init; }

    public int Beats { get; init; } = 4;

    public string Scale { get; init; } = "";

    public string Order { get; init; } = "";

    public Dictionary<string, JsonObject> Players { get; init; } = [];

    public Dictionary<string, string> Patterns { get; init; } = [];

    public Dictionary<string, Dictionary<string, string>> Sections { get; init; } = [];
}

/// <summary>One instrument as it plays a layer or a part.</summary>
internal sealed record VoiceRecipe
{
    public required string Type { get; init; }

    public string Notes { get; init; } = "C4";

    public double Every { get; init; }

    public double At { get; init; }

    public double Gain { get; init; }

    public double Pan { get; init; }

    public double Wide { get; init; }

    public double Strum { get; init; }

    /// <summary>Attack, hold and fade, in seconds.</summary>
    public double[]? Env { get; init; }

    /// <summary>Semitones and seconds.</summary>
    public double[]? Slide { get; init; }

    /// <summary>Rate in Hz and depth in semitones.</summary>
    public double[]? Vibrato { get; init; }

    /// <summary>Rate in Hz and depth.</summary>
    public double[]? Tremble { get; init; }

    public MovingValue? Low { get; init; }

    public MovingValue? Band { get; init; }

    public double Q { get; init; } = 0.7;

    public double Ring { get; init; } = 0.6;

    public double Damp { get; init; } = 0.5;

    public double Knock { get; init; }

    public bool Held { get; init; }

    public double[] Partials { get; init; } = [1];

    public double[] Levels { get; init; } = [1];

    public double Ratio { get; init; } = 2;

    public double Depth { get; init; } = 1;

    /// <summary>Bursts a second, and the seconds of each.</summary>
    public double[]? Grain { get; init; }

    public double Breath { get; init; }

    public double Detune { get; init; } = 6;

    [JsonIgnore]
    public bool IsStruck => Type is "pluck" or "bar" or "bell";

    [JsonIgnore]
    public double[] Envelope => Env ?? (IsStruck ? [0.001, Ring, 0.05] : [0.01, 0, 0.2]);
}

/// <summary>A constant, or several values interpolated geometrically, which matches how pitch and filters are heard.</summary>
[JsonConverter(typeof(Reader))]
internal sealed class MovingValue(double[] points)
{
    /// <param name="part">From 0 to 1.</param>
    public double At(double part)
    {
        if (points.Length == 1)
        {
            return points[0];
        }

        var place = Math.Clamp(part, 0, 1) * (points.Length - 1);
        var index = Math.Min((int)place, points.Length - 2);
        return points[index] * Math.Pow(points[index + 1] / points[index], place - index);
    }

    private sealed class Reader : JsonConverter<MovingValue>
    {
        public override MovingValue Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            new(reader.TokenType == JsonTokenType.Number ? [reader.GetDouble()] : JsonSerializer.Deserialize<double[]>(ref reader, options)!);

        public override void Write(Utf8JsonWriter writer, MovingValue value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}

/// <summary>The instruments that recipes call by name.</summary>
internal sealed class Instruments(Dictionary<string, JsonObject> known)
{
    private static readonly JsonSerializerOptions Options = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        AllowDuplicateProperties = false,
        AllowTrailingCommas = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    public static T Parse<T>(byte[] text) => JsonSerializer.Deserialize<T>(text, Options)!;

    /// <summary>The layer's fields override those of its instrument, which override those of the instrument it is based on.</summary>
    public VoiceRecipe Find(JsonObject layer)
    {
        var merged = new JsonObject();
        for (var written = layer; written != null; written = Parent(written))
        {
            foreach (var (field, value) in written)
            {
                if (field != "voice" && !merged.ContainsKey(field))
                {
                    merged[field] = value?.DeepClone();
                }
            }
        }

        return merged.Deserialize<VoiceRecipe>(Options)!;
    }

    private JsonObject? Parent(JsonObject layer) => (string?)layer["voice"] is { } name
        ? known.GetValueOrDefault(name) ?? throw new FormatException($"unknown instrument '{name}'")
        : null;
}
