namespace ContentBuilder.Templates;

/// <summary>
/// Writes templates that follow from the design data and the art. Every class that implements this is found by reflection and runs
/// in the design step, once the design data have no faults.
/// </summary>
public interface ITemplateGenerator
{
    void Generate(TemplateContext context);
}
