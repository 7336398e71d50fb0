namespace ContentBuilder.Templates;

/// <summary>Writes the figure that stands in each traveller's missions window.</summary>
internal sealed class MissionFigureGenerator : ITemplateGenerator
{
    public void Generate(TemplateContext context)
    {
        foreach (var art in context.Data.UnitsStatic.Units.Values.Select(unit => unit.OrvanId).Distinct())
        {
            context.Write($"units/{art}_mission", TemplateContext.Element("living-figure", [("puppet", art), ("zoom", "1.45"), ("size", "400 540")]));
        }
    }
}
