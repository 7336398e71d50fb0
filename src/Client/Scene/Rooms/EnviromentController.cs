using System.Numerics;
using Client.Battle;
using Client.Explorer;
using Client.Framework.App;
using Client.Hud;
using CoreGameplay;
using Engine.Loop;
using Engine.Objects;
using RiziVuder.Data;

namespace Client.Scenes;

/// <inheritdoc cref="IEnviromentControl"/>
public sealed partial class EnviromentController : IEnviromentControl, ICutSceneListener, IPositionGetter, ILateUpdate, IDisposable
{
    private const string AmbientChannel = "Ambient";

    private readonly CoroutineTaskManager _tasks = new();
    private readonly Dictionary<RoomData, List<IParallax>> _parallax = [];
    private RoomTable _rooms = null!;
    private StageCamera _camera = null!;
    private int _runningMoves;

    public string CurrentRoomId => CurrentRoom?.Id!;

    public RoomData CurrentRoom { get; private set; } = null!;

    public ICameraEffectController CameraEffector { get; } = new CameraEffectController();

    public bool IsChangingRoom => _runningMoves > 0;

    public bool CanCutsceneRun => !IsChangingRoom;

    // The lesson on walking starts the team; the next one doesn't darken its way.
    public bool CanLessonRun => !Team.IsWalking;

    public ExplorerPositionData Position => new() { Position = Team.GetLocationRelativePosition(byUnits: false), Room = CurrentRoomId };

    private static IUnitsControl Team => IIC.Get<IUnitsControl>();

    private static IUIController Hud => IIC.Get<IUIController>();

    private static IAudioEngine Audio => IIC.Get<IAudioEngine>();

    public void Initialize()
    {
        LogicController.I.RegisterIDisposable(this);
        LogicController.I.RegisterILateUpdate(this);
        var storage = IIC.Get<IRuntimeDataStorage>();
        _rooms = storage.Get<RoomTable>();
        _camera = storage.Get<StageCamera>();
        IIC.Get<IPositionProvider>().RegisterListener(this);
        IIC.Get<ICutSceneProvider>().RegisterListener(this);
        IIC.Get<IExplorerAPI>().StartActionScene += OnStartActionScene;
        new DropController().Initialize();
        CameraEffector.Initialize();
        foreach (var room in _rooms.Values)
        {
            Audio.UpdateAudioBase(room.Object, room.Music.All);
            _parallax[room] = [.. room.Parallax.Select(IParallax.Create).OfType<IParallax>()];
        }
    }

    public void ChangeRoom(string roomId, string unitPlaceId, Action? callback, int orientation, bool isStart, bool isRestore, float restorePosition)
    {
        var roomChanged = BeginMove();
        if (isStart || isRestore)
        {
            EnterRoom(roomId, unitPlaceId, orientation);
            _tasks.AddTask(Wait.EndOfFrame, () =>
            {
                if (isRestore)
                {
                    Team.PlaceToPoint(restorePosition);
                }

                callback?.Invoke();
                _camera.Camera.Object.SetActive(true);
                Hud.Fade(FadeTypeEnum.Out, _ => roomChanged());
            });
            return;
        }

        CameraEffector.Reset();
        CameraEffector.ZoomInWithShift((int)Team.Orientation);
        // Timed apart from the zoom, which never calls back when a shake interrupts it.
        _tasks.AddTask(Wait.Seconds(2 * IIC.Get<IExplorerData>().Game.ZoomTime), () =>
        {
            Audio.StopChannel(AmbientChannel);
            Audio.StopChannel(AudioEngine.MusicChannel);
            FadeThrough(() => EnterRoom(roomId, unitPlaceId, orientation), roomChanged + callback);
        });
    }

    public float GetObjectRelativePosition(Vector3 position) => GetObjectRelativePosition(CurrentRoomId, position);

    public float GetObjectRelativePosition(string roomId, Vector3 position)
    {
        var way = _rooms[roomId].WayBoard;
        return (position.X - way.Left.Position.X) / (way.Right.Position.X - way.Left.Position.X);
    }

    public void UpdateForBattleState()
    {
        if (CurrentRoom is not { Music: var music, Object: var room })
        {
            return;
        }

        switch (IIC.Get<IBattleController>().State)
        {
            case BattleStateType.NonActive:
                // Also ends music that a script of the battle has started.
                Audio.StopOthers(music.OutBattleMusic.Id, room);
                Audio.PlayTune(music.OutBattleMusic.Id, room);
                ShowBattleLayer(false);
                break;
            case BattleStateType.Begin:
                Audio.Pause(music.OutBattleMusic.Id, room);
                break;
            case BattleStateType.Preparing:
                Audio.PlayTune(music.InBattleMusic.Id, room);
                ShowBattleLayer(true);
                break;
            case BattleStateType.PrepareForNonActive:
                // A master's music too, which would play on under the closing jingle.
                Audio.StopOthers(music.OutBattleMusic.Id, room);
                break;
        }
    }

    // Late, and in battle too: the layers follow whatever has moved the camera in this frame.
    public void LateUpdate()
    {
        if (CurrentRoom is not { } room)
        {
            return;
        }

        // A zoom may take the camera past the room's left end, where the layers begin.
        var shift = Math.Max(0, _camera.ShiftedX - (_camera.RestWidth / 2) - room.CameraBoard.Left.Position.X);
        foreach (var layer in _parallax[room])
        {
            layer.Reset(shift);
        }
    }

    public void Dispose()
    {
        _tasks.Cancel();
        IIC.Get<IExplorerAPI>().StartActionScene -= OnStartActionScene;
        IIC.Get<IPositionProvider>().UnregisteListener(this);
        IIC.Get<ICutSceneProvider>().UnregisteListener(this);
        _parallax.Clear();
    }

    private static void FadeThrough(Action whileOpaque, Action whenClear) =>
        Hud.Fade(FadeTypeEnum.InOut, stage => (stage == FadeTypeEnum.In ? whileOpaque : whenClear)());

    /// <summary>Suspends the player's control, locks the HUD and holds back cut scenes. Returns the action that ends this.</summary>
    private Action BeginMove()
    {
        _runningMoves++;
        var control = Team.BorrowControl();
        Hud.RoomChangeMode(true);
        return () =>
        {
            _runningMoves--;
            control.Dispose();
            Hud.RoomChangeMode(IsChangingRoom);
        };
    }

    private void EnterRoom(string roomId, string unitPlaceId, int orientation)
    {
        CameraEffector.Reset();
        ShowLocation(roomId);
        Team.UpdatePlace(unitPlaceId, orientation);
        IIC.Get<IInteractionControl>().Update();
        IIC.Get<IExplorerCommands>().ExecuteImpact(ExplorerImpactType.RoomsInit, IIC.Get<IRoomData>().CurrentRoom.Id);
        Audio.PlayTune(CurrentRoom.Music.OutBattleMusic.Id, CurrentRoom.Object);
        if (CurrentRoom.Music.Ambience is { } ambience)
        {
            Audio.Play(ambience.Id, CurrentRoom.Object);
        }

        Hud.UpdateForRoom();
    }

    private void ShowLocation(string id)
    {
        if (!_rooms.TryGetValue(id, out var room))
        {
            var scene = LogicController.I.Object.Scene.Name;
            throw new ClientException($"[Enviroment Controller]: unable to load room [{id}], room not found in scene [{scene}]");
        }

        CurrentRoom?.Object.SetActive(false);
        room.Object.SetActive(true);
        CurrentRoom = room;
    }

    private void ShowBattleLayer(bool isBattle)
    {
        SetActive(CurrentRoom.BattleObjectsLayer.DisableObjects, "DisableObjects", !isBattle);
        SetActive(CurrentRoom.BattleObjectsLayer.EnableObjects, "EnableObjects", isBattle);
    }

    private void SetActive(IEnumerable<SceneObject?> objects, string listName, bool isActive)
    {
        foreach (var target in objects)
        {
            if (target == null)
            {
                Error($"[Enviroment Controller]: BattleObjectsLayer[{listName}] in room [{CurrentRoomId}] contains null GameObject");
            }

            target?.SetActive(isActive);
        }
    }

    private static void Error(string message) => ErrorUtility.Error(message, LogSystemType.Default);
}
