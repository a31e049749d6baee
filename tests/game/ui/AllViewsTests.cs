/*
 * Opens views through a ViewTrial, whose list of problems has to come back empty for the game's
 * own views. The second theory turns the check on itself: FaultyPopup.Template builds a popup with
 * one named fault, and the trial must report it. The name of the fault passes from the test data
 * through Template into the popup, where Part picks a drawable by it and Setup, OnShowStart and
 * OnHideStart misbehave by it.
 */
namespace Zorvane.Tests;

/// <summary>
/// Checks every concrete view of the game: it is registered, opens, draws and closes without an error, a missing text
/// or a missing sprite. A new view is found by reflection, and only needs an entry in <see cref="_needs"/> if it can't
/// open on its own.
/// </summary>
public sealed class AllViewsTests
{
    /// <summary>
    /// An entry runs before the view is requested. It can load a scene or fill Data at once, but
    /// whatever needs the view itself has to go into AfterRequest, and IsLoaded holds back the
    /// checks until background work is done. Keys are matched by exact type, so a subclass needs an
    /// entry of its own.
    /// </summary>
    static readonly Dictionary<Type, Action<ViewTrial>> _needs = new()
    {
        [typeof(DevicePopup)] = trial =>
            trial.AfterRequest = view => ((DevicePopup)view).Ask("Title", "Message", "Yes", "No", _ => { }),
        [typeof(LevelEditor.EditorOnBoardingPopup)] = trial =>
            trial.AfterRequest = view =>
            {
                ((LevelEditor.EditorOnBoardingPopup)view).SetDependencies(new Core.GridManager(), () => { });
                // It shows only when the store's bundles have been written, in the background.
                trial.IsLoaded = () => !view.IsSettingUp;
            },
        [typeof(LevelEditor.EditorView)] = trial => trial.LoadScene(TWScene.Editor),
        [typeof(LevelEditor.GridSettingsPopup)] = trial => trial.World.Add(new SceneObject { new Core.GridManager() }),
        [typeof(LevelEditor.LevelEditorItemInfoPopup)] = trial =>
            trial.AfterRequest = view =>
                ((LevelEditor.LevelEditorItemInfoPopup)view).SetItem(new SceneObject { new Core.Items.GameItem() }),
        [typeof(GameEngineView)] = trial =>
        {
            trial.LoadScene(TWScene.GameScene);
            var progress = GameService.Data.ZVData;
            progress.SelectLevel("TutorialPack", "Level2.json");
            GameService.DownloadManager.StartDownloadingPacks();
            // The level's content arrives after the download has started, so the checks wait for
            // an engine that has actors.
            trial.IsLoaded = () => trial.World.Find<Core.GameEngine>() is { Actors.Count: > 0 };
        },
        [typeof(GameUIOverlay)] = trial =>
            trial.AfterRequest = view => ((GameUIOverlay)view).EnteredMissionSelect(Strings.difficulty_easy, null),
        [typeof(LevelCompleteOverlay)] = trial => trial.Data.AddString("Character", "Rennic"),
        [typeof(Racing.SandboxRewardOverlay)] = trial =>
        {
            var piece = RandomTracks.Meadow["Pond"];
            trial.Data.AddString(Racing.SandboxRewardOverlay.RewardedTileAssetBundle, piece.AssetBundle);
            trial.Data.AddString(Racing.SandboxRewardOverlay.RewardedTileAtlas, piece.AtlasName);
            trial.Data.AddString(Racing.SandboxRewardOverlay.RewardedTileName, piece.CarouselIconSprite!);
        },
        [typeof(Racing.RacingSceneView)] = trial =>
            trial.IsLoaded = () => trial.World.Find<Racing.BaseRacingGameVehicle>() is not null,
        [typeof(Racing.TrackDesignerView)] = trial => trial.LoadScene(TWScene.TrackDesigner),
        [typeof(Racing.RacingVehicleSelectionView)] = trial =>
        {
            // The track is set before the scene is loaded, so that it is there when the scene
            // starts.
            GameService.Data.ZVData.Racing.CurrentTrack = trial.World.Resource<string>("TestRacingData");
            trial.LoadScene(TWScene.VehicleSelector);
        },
        [typeof(SimpleHelpOverlay)] = trial =>
            trial.Data.AddObject(
                SimpleHelpOverlay.Help,
                new HelpActionData(SimpleHelpAction.Idle, new(400, 200, 1), new(900, 200, 1), time: 5)
            ),
        [typeof(SplashScreenView)] = trial => trial.IsScreen = false,
        [typeof(StateCompleteTransitionOverlay)] = trial =>
            trial.AfterRequest = view => ((StateCompleteTransitionOverlay)view).ShowLoading(sceneLoading: false),
    };

    /// <summary>Every concrete view class, except private nested ones, which can't be requested.</summary>
    public static TheoryData<Type> Views =>
        [
            .. typeof(AbstractView)
                .Assembly.GetTypes()
                .Where(type => type.IsSubclassOf(typeof(AbstractView)) && !type.IsAbstract && !type.IsNestedPrivate)
                // The loader is replaced by another screen in the call that shows it.
                .Where(type => type != typeof(MainMenuLoaderView)),
        ];

    [Theory]
    [MemberData(nameof(Views))]
    public void A_view_is_registered_and_opens_draws_and_closes_cleanly(Type view)
    {
        using var trial = new ViewTrial(view);
        _needs.GetValueOrDefault(view)?.Invoke(trial);
        var problems = trial.Run();
        // Joining the list shows every problem of a view in one failure.
        Assert.True(problems.Count == 0, string.Join("\n", problems));
    }

    /// <summary>
    /// The expected text is a pattern searched for in the joined problems. "^$" demands that there
    /// are none, which proves that the popup is sound without a fault, so the other rows fail for
    /// their own fault.
    /// </summary>
    [Theory]
    [InlineData("none", "^$")]
    [InlineData("unregistered", "is not registered")]
    [InlineData("registered with another view", "is not registered")]
    [InlineData("part not authored", "_forgotten is null")]
    [InlineData("part not bound", "_label is null")]
    [InlineData("wrong path", "has no child \"Nowhere\"")]
    [InlineData("wrong button name", "has no button \"Nowhere\"")]
    [InlineData("never shows", "does not finish showing")]
    [InlineData("transparent", "draws nothing")]
    [InlineData("throws when drawn", "can't be drawn")]
    [InlineData("throws when hidden", "can't be hidden")]
    [InlineData("never closes", "does not close")]
    [InlineData("unknown key in code", "Label\" has a missing text")]
    [InlineData("unknown key on a hidden label", "Hidden\" has a missing text")]
    [InlineData("unknown UI sprite", "no-such-sprite")]
    [InlineData("no sprite", "Part\" has a missing sprite")]
    [InlineData("no texture", "Part\" has a missing sprite")]
    [InlineData("no sprite in the renderer", "Part\" has a missing sprite")]
    [InlineData("unknown atlas", "Part\" has a missing sprite")]
    [InlineData("unloaded sprite", "Part\" has a missing sprite")]
    public void The_check_reports_each_kind_of_fault(string fault, string expected)
    {
        using var trial = new ViewTrial(typeof(FaultyPopup));
        // Leaving out the template makes the lookup find nothing. A template that holds another
        // view is refused with the same message, because the trial compares the types.
        if (fault != "unregistered")
            trial.World.Templates.Add(GameViews.Folder, nameof(FaultyPopup), () => FaultyPopup.Template(fault));
        Assert.Matches(expected, string.Join("\n", trial.Run()));
    }

    /// <summary>A popup that is sound except for the one fault that its template is asked for.</summary>
    public sealed class FaultyPopup : AbstractView
    {
        /// <summary>
        /// Set on the template and read by the opened popup, so it has to come along when the popup
        /// is made from the template.
        /// </summary>
        public string Fault = "";

        /// <summary>
        /// Being marked and not nullable, this part is reported whenever it is null in the opened
        /// view, which is what "part not bound" causes.
        /// </summary>
        [Authored]
        Text _label = null!;

#pragma warning disable IDE0052 // Only the check reads it, by reflection.
        /// <summary>
        /// Without the mark, a null here is reported only if the template does hold a value. "part
        /// not authored" binds it there; otherwise it is null in both and passes.
        /// </summary>
        Text _forgotten = null!;
#pragma warning restore IDE0052

        public static SceneObject Template(string fault)
        {
            var view = new FaultyPopup { Fault = fault };
            var label = Widgets.Label(Strings.ok, UiRect.Box(0, 0, 100, 40), size: 18);
            label.Name = "Label";
            if (fault != "part not bound")
                label.Bind(out view._label);
            if (fault == "part not authored")
                label.Bind(out view._forgotten);
            var canvas = Widgets.Canvas("UICanvas");
            canvas.Add(new CanvasGroup { Alpha = fault == "transparent" ? 0 : 1 });
            canvas.Add(label);
            // Setup switches this label off, so it doesn't get to look up its key, and the trial
            // has to find the unknown key by itself.
            var key = fault == "unknown key on a hidden label" ? "no_such_key" : Strings.ok;
            canvas.Add(
                new SceneObject("Hidden")
                {
                    UiRect.Fill(),
                    new Text(),
                    new LocalisedText { cmsKeyString = key },
                }
            );
            canvas.Add(new SceneObject("Part") { UiRect.Box(0, 0, 40, 40), Part(fault) });
            return new SceneObject { fault == "registered with another view" ? new PopupA() : view, canvas };
        }

        /// <summary>
        /// An image without a sprite counts as missing only while it is white. The ink colour keeps
        /// the first two cases out of that check, so they must be found by the thrown exception and
        /// by the error that names the sprite.
        /// </summary>
        static Drawable Part(string fault) =>
            fault switch
            {
                "throws when drawn" => new ThrowingImage { Color = Widgets.Ink },
                "unknown UI sprite" => new Image { Sprite = Widgets.GetSprite("no-such-sprite"), Color = Widgets.Ink },
                "no sprite" => new Image(),
                "no texture" => new RawImage(),
                "no sprite in the renderer" => new SpriteRenderer(),
                "unknown atlas" => new AtlasedImage { AssetBundleName = "heroes", AtlasName = "nobody" },
                "unloaded sprite" => new Image { Sprite = UnloadedSprite() },
                _ => new Image { Sprite = Widgets.GetSprite("star") },
            };

        static Sprite UnloadedSprite()
        {
            var sprite = Sprite.FromTexture(
                GameService.Resources.Load<Texture>("gameovercharacter", "level_complete_rennic_a")!
            );
            // Unloading after the sprite is made leaves a sprite that isn't null but whose texture
            // is gone, which a plain null check would miss.
            GameService.Resources.Unload();
            return sprite;
        }

        public override void Setup(ViewManagerBase manager)
        {
            base.Setup(manager);
            Object.Require(Fault == "wrong path" ? "Nowhere" : "UICanvas/Hidden").Active = false;
        }

        public override void OnShowStart(SObject? data)
        {
            if (Fault == "wrong button name")
                AddButtonPressedHandler("Nowhere", () => { });
            // The label's own key is a known one, so this fault shows only in the text that
            // GetText returns for the unknown key.
            if (Fault == "unknown key in code")
                _label.Value = Services.CMS.GetText("no_such_key");
            // Without the base call the popup doesn't finish showing, and the trial gives up after
            // its timeout. OnHideStart uses the same trick to stay open.
            if (Fault != "never shows")
                base.OnShowStart(data);
        }

        public override void OnHideStart()
        {
            if (Fault == "throws when hidden")
                throw new InvalidOperationException("It can't be hidden.");
            if (Fault != "never closes")
                base.OnHideStart();
        }
    }

    /// <summary>
    /// Fails when the frame is drawn, not when the popup is built, so the fault appears only once
    /// the trial renders.
    /// </summary>
    public sealed class ThrowingImage : Image
    {
        protected override void Draw(DrawContext context) => throw new InvalidOperationException("It can't be drawn.");
    }
}
