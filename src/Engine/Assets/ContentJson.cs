using System.Text.Json.Serialization;

namespace Engine.Assets;

/// <summary>Generated readers for the engine's JSON files. The reflection-based ones take about 40 ms to set up at every start.</summary>
[JsonSerializable(typeof(Dictionary<string, string>), TypeInfoPropertyName = "Texts")]
[JsonSerializable(typeof(Place))]
internal sealed partial class ContentJson : JsonSerializerContext;
