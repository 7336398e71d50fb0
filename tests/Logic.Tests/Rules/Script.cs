/*
 * Turns the shorthand into JSON and loads it with the game's own reader, so that tests can write
 * design data on one line. ToJson is a recursive descent parser: its local functions share the
 * position in the text and the output, and each leaves the position just after what it has read.
 * Formula, Condition and Impact wrap a script in the least content that can hold it, load that and
 * take the built object back out.
 */
using System.Globalization;
using System.Text;
using RiziVuder;
using RiziVuder.Logic.Static;

namespace Logic.Tests.Rules;

/// <summary>
/// A shorthand for design data: Kind{key:value}, [a,b] for a map with the keys 0 and 1, {7:a} for one with other keys, #2 for the formula
/// that is 2, @3 for the shared impact 3, and (a,b) for a list of the state.
/// </summary>
internal static class Script
{
    /// <summary>
    /// Square brackets produce the keys 0, 1 and so on, which is why the single constant is found
    /// under 0.
    /// </summary>
    public static IFormula Formula(string script) => Load($"{{consts:[{{value:{script}}}]}}").ScorerStatic.Consts[0].Formula!;

    /// <summary>
    /// A condition is placed inside a FormulaIf and read back from it, so it takes the same path as
    /// a formula.
    /// </summary>
    public static ICondition Condition(string script) => ((RiziVuder.Logic.Static.Formula.IFormulaIf)Formula($"FormulaIf{{if_label:{script}}}")).If!;

    public static IImpact Impact(string script) => Load($"{{embed_impacts:[{script}]}}").SettingsStatic.Impacts[0];

    public static string ToJson(string script)
    {
        // Whitespace goes everywhere, even inside quotes, so a key that needs a space has to get
        // it after the conversion, as SmallWorld does for its battle state.
        var text = string.Concat(script.Where(letter => !char.IsWhiteSpace(letter)));
        var (at, json) = (0, new StringBuilder());
        WriteValue();
        return json.ToString();

        void WriteValue()
        {
            switch (text[at])
            {
                case '#':
                    at++;
                    json.Append("{\"template_id\":\"FormulaFloat\",\"value\":").Append(ReadWord()).Append('}');
                    break;
                case '@':
                    at++;
                    json.Append("{\"template_id\":\"ImpEmbed\",\"impact_id\":").Append(ReadWord()).Append('}');
                    break;
                case '[':
                    WriteEntries(']', "");
                    break;
                case '{':
                    WriteEntries('}', "");
                    break;
                case '(':
                    WriteList();
                    break;
                default:
                    var word = ReadWord();
                    if (at < text.Length && text[at] == '{')
                    {
                        WriteEntries('}', word);
                    }
                    else
                    {
                        // Numbers, booleans and words already in quotes are copied as they are;
                        // other words get quotes, so Add becomes "Add".
                        var isPlain = word is "true" or "false" || word[0] == '"' || double.TryParse(word, CultureInfo.InvariantCulture, out _);
                        json.Append(isPlain ? word : $"\"{word}\"");
                    }

                    break;
            }
        }

        // Writes [a,b] as {"0":"a","1":"b"}, and CondStage{} as an object holding just its
        // template_id.
        void WriteEntries(char end, string kind)
        {
            at++;
            json.Append('{').Append(kind.Length > 0 ? $"\"template_id\":\"{kind}\"" : "");
            for (var index = 0; text[at] != end; index++)
            {
                if (text[at] == ',')
                {
                    at++;
                }

                // A comma is left out only right after the opening brace, so a template_id is
                // followed by one. For a map, ReadWord stops at the colon, which the next line
                // steps over.
                json.Append(json[^1] == '{' ? "" : ",").Append('"').Append(end == ']' ? index : ReadWord()).Append("\":");
                at += end == ']' ? 0 : 1;
                WriteValue();
            }

            at++;
            json.Append('}');
        }

        void WriteList()
        {
            json.Append('[');
            // The increment consumes the opening bracket on the first pass, a comma on later ones
            // and the closing bracket at the end. A list therefore needs at least one entry.
            while (text[at++] != ')')
            {
                json.Append(json[^1] == '[' ? "" : ",");
                WriteValue();
            }

            json.Append(']');
        }

        string ReadWord()
        {
            var start = at;
            while (at < text.Length && !"{}[](),:".Contains(text[at]))
            {
                at++;
            }

            return text[start..at];
        }
    }

    public static IStaticData Load(string script) => StaticDataReader.ReadAndBuild(Encoding.UTF8.GetBytes(ToJson(script)));
}
