namespace Tarnwick;

/// <summary>
/// Opens the game at the scene that a link names, such as
/// <c>zorvane://targetScene=GameMenu&amp;packType=Coding&amp;packID=OrchardPack</c>. Links count only once the player
/// has completed the tutorial.
/// </summary>
public sealed class DeepLinkService : AbstractService
{
    public const string deepLinkPrefix = "zorvane";

    /// <summary>The links that wait for the services to start, or for a scene change to end.</summary>
    sealed class Inbox
    {
        public Queue<string> Links { get; } = [];
    }

    Queue<string> _waiting = [];
    bool _viewManagerStarted;

    /// <summary>A link that a development build follows when it has started, or "" for none.</summary>
    public string TestLinkURL { get; set; } = "";

    /// <summary>The last link that was followed or found invalid, without its prefix.</summary>
    public string deeplinkURL { get; private set; } = "";

    static ZVData Progress => GameService.Data.ZVData;

    /// <summary>Hands a link to the game, which follows it as soon as it can. The services need not run yet.</summary>
    public static void Deliver(World world, string link) => world.Singleton<Inbox>().Links.Enqueue(link);

    public override void Setup()
    {
        _waiting = World.Singleton<Inbox>().Links;
        Services.View.OnViewManagerStarted.Add(HandleViewManagerStarted);
    }

    void HandleViewManagerStarted()
    {
        Services.View.OnViewManagerStarted.Remove(HandleViewManagerStarted);
        _viewManagerStarted = true;
        if (World.Device.Development && TestLinkURL != "")
            onDeepLinkActivated(TestLinkURL);
    }

    protected override void OnFrame()
    {
        if (_waiting.Count == 0 || !_viewManagerStarted || Services.View.IsChangingScene)
            return;
        if (Services.View.GetOverlay<StateCompleteTransitionOverlay>() is not { Transitioning: true })
            onDeepLinkActivated(_waiting.Dequeue());
    }

    /// <summary>Follows a link now.</summary>
    public void onDeepLinkActivated(string url)
    {
        World.Log.Info("Loading deeplink URL" + url);
        if (!url.Contains(deepLinkPrefix, StringComparison.Ordinal) || !Progress.HasCompletedTutorialLevel(false))
            return;
        deeplinkURL = url.Replace(deepLinkPrefix + "://", "", StringComparison.Ordinal);
        World.Log.Info(deeplinkURL);

        Progress.StoreItemToSelectFromDeeplink = Progress.PackToSelectFromDeeplink = "";
        var target = ApplyPairs(new DeepLinkPayload());
        var pack = Progress.PackToSelectFromDeeplink;
        var isValid = target != "" && (string.IsNullOrEmpty(pack) || Progress.IsPackWithinExpirationDate(pack));
        World.Log.Info($"Is deeplink valid {isValid} {target} {pack}");
        if (!isValid)
        {
            Progress.LoadPackSelect = false;
            Progress.StoreItemToSelectFromDeeplink = Progress.PackToSelectFromDeeplink = "";
            return;
        }
        // The screen that the link interrupts may have chosen another mode than the selected track's.
        if (target == TWScene.TrackDesigner)
            Progress.Racing.SelectTrack(Progress.SelectedPack!, Progress.SelectedLevel);
        if (
            Services.Scene.GetCurrentItem(pop: false) == TWScene.SplashScene
            && World.Find<SplashScreenView>() is { } splash
        )
            splash.OverrideTargetScene = target;
        else
        {
            Services.State.PauseGame(false);
            Services.Scene.MoveToScene(target, immediateLoad: false, manuallyHideLoadingOverlay: false);
        }
    }

    /// <summary>Applies the link's pairs from left to right. Returns its scene, or "" if it names none that is allowed.</summary>
    string ApplyPairs(DeepLinkPayload payload)
    {
        var target = "";
        foreach (var pair in deeplinkURL.Split('&'))
        {
            switch (pair.Split('='))
            {
                case ["targetScene", var scene, ..]:
                    target = CanEnter(scene) ? scene : target;
                    break;
                case ["packType", var type, ..]:
                    if (Enum.GetNames<GameData.GameModes>().Contains(type))
                        (Progress.LoadPackSelect, GameService.Data.CurrentGameMode) = (
                            true,
                            Enum.Parse<GameData.GameModes>(type)
                        );
                    break;
                case ["packID", var pack, ..]:
                    Progress.PackToSelectFromDeeplink = pack;
                    break;
                case ["storeID", var item, ..]:
                    Progress.StoreItemToSelectFromDeeplink = item;
                    break;
                case [var key, var value, ..]:
                    payload.passedParameters[key] = value;
                    break;
            }
        }
        return target;
    }

    /// <summary>
    /// Returns true if a link may lead to a scene. That rules out the scenes of start-up and of scene changes, the
    /// parents' area, a shop that is switched off, and scenes whose level or track has not been chosen.
    /// </summary>
    bool CanEnter(string scene)
    {
        var pack = GameService.FileManager.GetPackDataManifest(Progress.SelectedPack);
        var level = Progress.SelectedLevel ?? "";
        var hasLevel = pack is not null && (pack.Pack.Contains(level) || pack.EasterEggLevels.Contains(level));
        return World.Scenes.Has(scene)
            && scene switch
            {
                TWScene.MainApp or TWScene.GameMenu or TWScene.LevelSelect or TWScene.SandboxMenu => true,
                TWScene.ProfileSelect or TWScene.PackSelect or TWScene.Editor => true,
                TWScene.Shop => !Progress.DisabledShop,
                TWScene.GameScene => hasLevel && !pack!.IsRacingPack,
                TWScene.TrackDesigner => hasLevel && pack!.IsRacingPack,
                TWScene.VehicleSelector or TWScene.RacingScene => !string.IsNullOrEmpty(Progress.Racing.CurrentTrack),
                TWScene.ConfettiScene or TWScene.GameEngineTests or TWScene.ZVTest => World.Device.Development,
                _ => false,
            };
    }
}

/// <summary>The pairs of a link that the game doesn't know.</summary>
public sealed class DeepLinkPayload
{
    public Dictionary<string, object> passedParameters { get; } = [];
}
