using System.Numerics;
using Client.Explorer;
using Client.Framework.App;
using Client.Hud;
using Client.Personages;
using Engine.Animation;
using Engine.Loop;
using RiziVuder.Data;
using RiziVuder.Logic.Static;

namespace Client.Scenes;

/// <remarks>What the design data's scripts ask of the scene: moving the team, speech bubbles, shakes and action scenes.</remarks>
public sealed partial class EnviromentController : IImpactExecutor<IImpactMoveTeamData>, IImpactExecutor<IImpactBubble>, IImpactExecutor<IImpactShake>
{
    ImpactType IImpactExecutor<IImpactMoveTeamData>.Id => ImpactType.ImpMoveTeam;

    ImpactType IImpactExecutor<IImpactBubble>.Id => ImpactType.ImpBubble;

    ImpactType IImpactExecutor<IImpactShake>.Id => ImpactType.ImpShake;

    public void Execute(IImpactMoveTeamData data)
    {
        IIC.Get<IExplorerData>().SetCurrentRoom(data.RoomId);
        var roomId = IIC.Get<IRoomData>().GetRoom(data.RoomId);
        if (!_rooms.TryGetValue(roomId, out var room))
        {
            throw new ClientException($"[Enviroment Controller]: unable to load room [{roomId}], room not found");
        }

        if (data.Point is not { } point || room.FindPlacePoint(point) == null)
        {
            throw new ClientException($"[Enviroment Controller]: unable to move command to point [{data.Point}] in room [{roomId}], point not found");
        }

        var orientation = (int)(data.Direction switch
        {
            DirectionType.Right => InputController.DirectionType.Right,
            DirectionType.Left => InputController.DirectionType.Left,
            _ => Team.Orientation,
        });
        if (room != CurrentRoom)
        {
            ChangeRoom(roomId, point, null, orientation, isStart: false, isRestore: false, restorePosition: 0);
            return;
        }

        FadeThrough(PlaceTeam, BeginMove());

        void PlaceTeam()
        {
            Team.UpdatePlace(point, orientation);
            Team.RebuildFormation();
        }
    }

    public void Execute(IImpactBubble data)
    {
        if (Team.CurrentTeam.Find(unit => unit.RequireModule<IParametersModule>().Id == data.UnitId) is not { } speaker)
        {
            Error($"[EnviromentController]: error execute impact bubble, unit with id = [{data.UnitId}] not found");
            return;
        }

        speaker.GetModule<IPersonageUIModel>()?.ShowBubble(data.Phrase ?? "");
    }

    // A desktop has nothing that vibrates, so that flag of the impact has no effect.
    public void Execute(IImpactShake data) =>
        CameraEffector.Shake(new Vector3(data.IntensityPosition, data.IntensityPosition, 0), new Vector3(0, 0, data.IntensityRotation), data.Delay);

    private static Timeline? FindActionScene(string? id)
    {
        if (string.IsNullOrEmpty(id))
        {
            Error("[Enviroment Controller]: action scene [id] is null");
            return null;
        }

        if (!IIC.Get<IRuntimeDataStorage>().Get<CommonSceneData>().Identifiers.TryGetValue(id, out var scene))
        {
            Error($"[Enviroment Controller]: action scene [{id}] not found");
            return null;
        }

        var timeline = scene.Get<Timeline>();
        if (timeline == null)
        {
            Error($"[Enviroment Controller]: timeline in action scene [{id}] not found");
        }

        return timeline;
    }

    private void OnStartActionScene(string? id, Action callback)
    {
        if (FindActionScene(id) is not { } timeline)
        {
            callback();
            return;
        }

        Team.UnitsContainer.Object.SetActive(false);
        timeline.Object.SetActive(true);
        timeline.Play();
        _tasks.AddTask(Wait.Seconds(timeline.Duration), Finish, CoroutineTaskManager.Priority.RunOutQueue);

        void Finish()
        {
            timeline.Stop();
            timeline.Object.SetActive(false);
            Team.UnitsContainer.Object.SetActive(true);
            callback();
        }
    }
}
