using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Shows one 3D model at a time. The next one spins in from the edge of the screen when the player drags the model
/// away or presses an arrow. The entries wrap around. A direction of 1 is the next entry, for which models move right.
/// </summary>
public sealed partial class SelectorCarousel : VelmoBehaviour
{
    const float SlideInSeconds = 0.65f;
    const float SlideOutSeconds = 0.33f;
    const float FlightSeconds = 0.33f;

    /// <summary>How far outside the screen models come and go, in screen widths.</summary>
    const float OffScreen = 0.2f;

    [Authored]
    SceneObject _container = null!;

    /// <summary>The part of the container that turns to and fro while a model is on show.</summary>
    [Authored]
    SceneObject _turntable = null!;

    [Authored]
    Camera _portraitCamera = null!;

    [Authored]
    RawImage _badge = null!;

    Camera _camera = null!;
    IReadOnlyList<SelectorCarouselData>? _carouselData;
    SceneObject? _loadedItem;
    RacingGameVehicleSettings? _vehicleSettings;

    /// <summary>True while an entry loads, slides in or out, or is being put away.</summary>
    bool _loadingItem;

    /// <summary>Counts loads, so that the answer to a replaced one is ignored.</summary>
    int _loadNumber;

    public Signal OnItemCentered { get; } = new();

    /// <summary>Raised when an entry starts to leave.</summary>
    public Signal OnMoveToNextItem { get; } = new();

    public Signal OnTapCenteredItem { get; } = new();

    /// <summary>The yaw at which a model comes to rest, in degrees.</summary>
    public float RotationOffset { get; set; }

    /// <summary>The local height of the models' container.</summary>
    public float ContainerOffset { get; set; }

    /// <summary>The number of entries; -1 before there are any.</summary>
    public int ItemCount => _carouselData?.Count ?? -1;

    public int CurrentIndex { get; private set; }

    /// <summary>The picture beside the vehicle.</summary>
    public SceneObject Badge => _badge.Object;

    /// <summary>While true, the carousel keeps its entry whatever the player does.</summary>
    [NotAuthored]
    public bool IsHeld { get; set; }

    protected override void OnCreated()
    {
        _camera = World.FindTagged("MainCamera")!.Require<Camera>();
        _badge.Object.Active = false;
        Services.Input.EventReleased.Add(HandleReleased);
        base.OnCreated();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Services.Input?.EventReleased.Remove(HandleReleased);
    }

    public SelectorCarouselData GetActiveCarouselData() =>
        (_carouselData ?? throw new InvalidOperationException($"{this} has no entries."))[CurrentIndex];

    /// <summary>Returns the tuning of the vehicle on show, or null for any other model.</summary>
    public RacingGameVehicleSettings? GetVehicleSettings() => _vehicleSettings;

    /// <summary>Replaces the entries, and slides one in from the left.</summary>
    public void SetupData(IReadOnlyList<SelectorCarouselData> data, int startIndex)
    {
        Clear();
        (_carouselData, CurrentIndex) = (data, startIndex);
        Load(dir: 1);
    }

    /// <summary>Destroys the model, and closes its bundle.</summary>
    public void Clear()
    {
        if (_loadedItem is null)
            return;
        _loadedItem.Destroy();
        (_loadedItem, _vehicleSettings) = (null, null);
        GameService.Resources.UnloadUnsuedAssets(GetActiveCarouselData().AssetBundle);
    }

    public void LoadNextItem(int dir)
    {
        Clear();
        CurrentIndex = (CurrentIndex + dir + ItemCount) % ItemCount;
        Load(dir);
    }

    void Load(int dir)
    {
        (_loadingItem, _finger) = (true, null);
        World.Tweens.Stop(_container);
        _container.LocalPosition = new Vector3(EdgeX(-dir), ContainerOffset, 0);
        var number = ++_loadNumber;
        Exhibits.Load(
            GetActiveCarouselData(),
            template =>
            {
                if (number == _loadNumber && !IsDestroyed)
                    ItemLoadComplete(template?.Copy(_turntable), dir);
            }
        );
    }

    /// <param name="model">Null if it couldn't be loaded. The entry can still be chosen or passed.</param>
    void ItemLoadComplete(SceneObject? model, int dir)
    {
        _loadedItem = model is null ? null : ShowRoomStage.InCloseUp(model);
        if (model?.GetInChildren<BaseRacingGameVehicle>() is { } vehicle)
        {
            vehicle.ShowRoomMode = true;
            vehicle.Setup(null, null, GetActiveCarouselData().AssetBundle);
            _vehicleSettings = vehicle.VehicleSettings;
            vehicle.OnEngineRev.Raise();
        }
        else
            Services.Sound.SFXChannel.Play(Sounds.swipe_in);
        _container.MoveLocalXTo(0, new Motion(SlideInSeconds, Ease.OutQuint) { Done = Arrive });
        _container.LocalAngles = new Vector3(0, RotationOffset, 0);
        _container.AnglesTo(new Vector3(0, RotationOffset + dir * 360, 0), new Motion(SlideInSeconds, Ease.OutQuint));
        ShowBadge();
    }

    void Arrive()
    {
        _loadingItem = false;
        OnItemCentered.Raise();
    }

    void ShowBadge()
    {
        World.Tweens.Stop(_badge.Object);
        _badge.Texture = _vehicleSettings?.Badge is { } name
            ? GameService.Resources.Load<Texture>(GetActiveCarouselData().AssetBundle, name)
            : null;
        _badge.Object.Active = _badge.Texture is not null;
        if (_badge.Texture is not { } texture)
            return;
        var rect = _badge.Object.Require<UiRect>();
        (rect.AnchoredPosition, rect.Size) = (
            _vehicleSettings!.CenterOffset,
            new Vector2(texture.Width, texture.Height) / 2
        );
        _badge.Object.LocalScale = Vector3.Zero;
        _badge.Object.ScaleTo(1, new Motion(0.3f, Ease.InOutQuad));
    }

    void HideBadge()
    {
        World.Tweens.Stop(_badge.Object);
        _badge.Object.ScaleTo(0, new Motion(0.1f, Ease.InOutQuad));
    }

    /// <summary>Moves on by one entry, unless a finger holds the model.</summary>
    public void MoveCarouselInDirection(int dir)
    {
        if (_finger is null)
            TweenOff(dir);
    }

    /// <summary>Slides the model out and the next one in. Does nothing while a model is on its way.</summary>
    public void TweenOff(int dir)
    {
        if (_loadingItem || IsHeld || ItemCount < 1)
            return;
        HideBadge();
        OnMoveToNextItem.Raise();
        (_loadingItem, _finger) = (true, null);
        Services.Sound.SFXChannel.Play(Sounds.swipe_out);
        World.Tweens.Stop(_container);
        _container.MoveLocalXTo(
            EdgeX(dir),
            new Motion(SlideOutSeconds, Ease.InQuad) { Done = () => LoadNextItem(dir) }
        );
    }

    /// <summary>Returns the container's x just outside the right (1) or the left (-1) edge of the screen.</summary>
    float EdgeX(int side) => side * (0.5f + OffScreen) * StageWidth;

    /// <summary>The width of the view at the carousel, in world units.</summary>
    float StageWidth => _camera.ViewHeightAt(_camera.WorldToViewport(Object.Position).Z) * _camera.Aspect;

    /// <summary>Shrinks the model away, or lifts the empty container, and calls back.</summary>
    public void Hide(Action callback)
    {
        PutAway();
        if (_loadedItem is null)
            _container.MoveLocalYTo(2, new Motion(0.5f, Ease.InOutQuad) { Done = callback });
        else
            _loadedItem.ScaleTo(0, new Motion(0.2f, Ease.InQuad) { Done = callback });
    }

    /// <summary>Flies the model to a point in the world while it shrinks, hides it and calls back.</summary>
    public void HideAtTarget(Vector3 target, Action callback)
    {
        PutAway();
        if (_loadedItem is not { } model)
        {
            CallLater(callback, FlightSeconds);
            return;
        }
        model.ScaleTo(0.15f, new Motion(FlightSeconds, Ease.InQuad));
        model.MoveTo(target, new Motion(FlightSeconds, Ease.InQuad) { Done = Land });

        void Land()
        {
            model.Active = false;
            callback();
        }
    }

    /// <summary>Stops everything that moves, and ignores the player until the next entry has arrived.</summary>
    void PutAway()
    {
        (_loadingItem, _finger) = (true, null);
        _loadNumber++;
        World.Tweens.Stop(_container);
        if (_loadedItem is not null)
            World.Tweens.Stop(_loadedItem);
        HideBadge();
    }

    /// <summary>Renders the model alone on a clear background. The receiver must release the texture.</summary>
    public void GetScreenShotOfSelection(int width, int height, Action<Texture> callback)
    {
        var picture = new RenderTexture(width, height, "Selection");
        var (camera, rest) = (_portraitCamera.Object, _portraitCamera.Object.Position);
        // The player may have dragged the model aside.
        camera.Position += new Vector3(_container.Position.X, ShowRoomStage.MiddleOf(_turntable), 0);
        (_portraitCamera.Target, _portraitCamera.Enabled) = (picture, true);
        // A slow machine skips frames, so the picture can't wait for the next one.
        World.RenderBackend?.Draw(World, World.Rendering.BuildDrawList());
        (_portraitCamera.Target, _portraitCamera.Enabled, camera.Position) = (null, false, rest);
        callback(picture);
    }
}
