using Client.Framework.App;
using Client.Framework.Resources;
using Engine.Animation;
using Engine.Templates;
using Systems.Transitions;

namespace Client.Story;

/// <summary>Loads a template with a timeline, plays it once and removes it.</summary>
public sealed class CutSceneScenario(string cutSceneId) : BaseCallbackScenario
{
    private IResourceService _resource = null!;

    [Inject]
    public void Init(IResourceService resource) => _resource = resource;

    protected override void Run(Action done) => _resource.LoadResource<Template>(cutSceneId, template =>
    {
        // The resource service has already logged the missing template.
        if (template == null)
        {
            done();
            return;
        }

        var timeline = template.Create<Timeline>();
        timeline.Stopped.Add(() =>
        {
            timeline.Object.Destroy();
            done();
        });
        timeline.Play();
    });
}
