using Core.Tutorial;

namespace Client.Story;

/// <summary>Holds the framework's tutorial runner for actions that need it.</summary>
public sealed class ActionFactory(TutorialService service)
{
    public TutorialService Service => service;
}
