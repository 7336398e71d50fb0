/*
 * Builds the text of ReadMembers and WriteMembers for a saved type. Fields pairs each field's read
 * and write code with its key, and Write groups the pairs by key and places them in one template.
 * Reading looks up each member name and switches on its index, skipping unknown names, while
 * writing emits the fields one after another, so a shared key is written more than once.
 */
namespace Logic.Generator;

/// <summary>Generates the code that reads and writes saved fields, in declaration order.</summary>
internal static class StateJson
{
    /// <summary>
    /// Place is used both as the target of the read assignment and as the value to write, so it
    /// must be an assignable expression.
    /// </summary>
    public static IEnumerable<SavedField> Fields(IEnumerable<(string Place, StateField Field)> fields) =>
        fields.Select(field => new SavedField(field.Field.Key, $"{field.Place} = {field.Field.Read};", field.Field.Write(field.Place)));

    public static string Write(IEnumerable<SavedField> fields, string modifier = "")
    {
        var saved = fields.ToList();
        // Grouping keeps the order in which keys first appear. That order fills Names and also
        // numbers the case labels, so both must come from this same list.
        var keys = saved.GroupBy(field => field.Key).Select(key => key.ToList()).ToList();
        return $$"""
            private static readonly global::Base.JsonNames Names = new({{string.Join(", ", keys.Select(key => $"\"{key[0].Key}\""))}});

            public {{modifier}}void ReadMembers(global::Base.JsonReader reader)
            {
                {{keys.Where(key => key.Count > 1 && !IsTextAndNumber(key)).Select(key => $"var {Count(key[0])} = 0;").Lines(1)}}
                while (reader.NextMember())
                {
                    switch (Names.Find(reader.Name))
                    {
                        {{keys.Select((key, index) => $"case {index}: {Read(key)} break;").Lines(3)}}
                        default: reader.Skip(); break;
                    }
                }
            }

            public {{modifier}}void WriteMembers(global::Base.JsonWriter writer)
            {
                {{saved.Select(field => $"writer.Name(\"{field.Key}\"u8); {field.Write}").Lines(1)}}
            }
            """;
    }

    /// <summary>
    /// A string and a number that share a key are distinguished by value type, because a tool that rewrites JSON keeps only one.
    /// </summary>
    private static bool IsTextAndNumber(IReadOnlyList<SavedField> fields) => fields.Count == 2 && fields[0].IsText && !fields[1].IsText;

    /// <summary>Other fields that share a key receive its values in order.</summary>
    private static string Read(IReadOnlyList<SavedField> fields) => fields.Count == 1
        ? fields[0].Read
        : IsTextAndNumber(fields)
        ? $"if (reader.Peek() is '\"' or 'n') {{ {fields[0].Read} }} else {{ {fields[1].Read} }}"
        : string.Concat(fields.Take(fields.Count - 1).Select((field, index) => $"if ({Count(field)}++ == {index}) {{ {field.Read} }} else ")) + $"{{ {fields[fields.Count - 1].Read} }}";

    /// <summary>
    /// Names the local counter for a shared key. With two fields under "units", units_count is 0 at
    /// the first occurrence, which goes to the first field; the next goes to the second.
    /// </summary>
    private static string Count(SavedField field) => field.Key + "_count";

    public sealed record SavedField(string Key, string Read, string Write)
    {
        /// <summary>
        /// Recognizes a string field by the end of its read code. A list of strings ends in "??
        /// [];" and so does not count as text.
        /// </summary>
        public bool IsText => Read.EndsWith("reader.ReadString();", StringComparison.Ordinal);
    }
}
