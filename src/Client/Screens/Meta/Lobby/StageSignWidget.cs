using Base;
using Client.Framework.App;
using Client.Framework.Widgets;
using Client.Models;
using Engine.Objects;

namespace Client.Screens.Meta;

/// <summary>Shows what a finished stage has changed in the world outside it.</summary>
public sealed class StageSignWidget : BaseWidget
{
    private readonly int _stageId = 0;
    private readonly SceneObject _sign = null!;

    [Inject]
    public void Init(IStagesModel stages) => Disposables.Add(stages.GetStage(_stageId).CompleteDifficulty[0].Subscribe(isReached => _sign.SetActive(isReached)));

    protected override void Init()
    {
    }
}
