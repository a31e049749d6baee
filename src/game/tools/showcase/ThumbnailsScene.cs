/*
 * Lays out four thumbnails and a replay button, then adds a view to the stage's canvas that brings
 * them to life once the scene starts. Build only creates objects; the view's OnStarted does the
 * set-up, finding the buttons by searching below the canvas. Both halves rely on the order of the
 * same subject list, which says what each thumbnail shows.
 */
namespace Zorvane.Showcase;

/// <summary>Shows a row of <see cref="ScreenshotButton"/>s. A press zooms one; the last has no picture.</summary>
static class ThumbnailsScene
{
    /// <summary>
    /// A null entry makes a thumbnail without a picture, which the view marks with SetEmpty.
    /// </summary>
    static readonly string?[] _subjects = ["star", "crate", "present", null];

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var again = Widgets.Button("Again", UiRect.Box(0, -100, 60, 60), "replay");
        var stage = ShowcaseScenes.Stage("#A9E3F8", [again, .. _subjects.Select(Thumbnail)]);
        stage.Require("Canvas").Add(new ThumbnailsView());
        return [stage];

        // Four thumbnails of width 140 stand 152 apart, at -228, -76, 76 and 228, so the row is
        // centred with gaps of 12. A fifth subject would need a new starting offset.
        SceneObject Thumbnail(string? subject, int index)
        {
            var frame = new SceneObject("Sprite") { UiRect.Fill(), new Image() };
            if (subject is not null)
                frame.Add(Picture(subject));
            return new SceneObject($"Thumbnail {index + 1}")
            {
                UiRect.Box(-228 + index * 152, 20, 140, 82),
                new Button(),
                new ScreenshotButton(),
                frame,
            };
        }

        SceneObject Picture(string subject) =>
            new("Image")
            {
                UiRect.Fill(4),
                new RawImage { Texture = art.Texture("meadow") },
                new SceneObject(subject)
                {
                    UiRect.Fill(12),
                    new Image { Sprite = art[subject], KeepAspect = true },
                },
            };
    }

    /// <summary>Sets up the scene's buttons, as a real view does.</summary>
    sealed class ThumbnailsView : AbstractView
    {
        protected override void OnStarted()
        {
            foreach (var button in Object.GetAllInChildren<LattixUGUIButton>())
            {
                button.Setup(this);
                button.ToggleEnabledInput(true);
            }
            // The index found here must match the one in _subjects, so the thumbnails have to stay
            // in the order in which Build added them.
            foreach (var (index, thumbnail) in Object.GetAllInChildren<ScreenshotButton>().Index())
            {
                thumbnail.SetDimensions(Display.ReferenceSize);
                if (_subjects[index] is null)
                    thumbnail.SetEmpty();
                thumbnail.Hide();
                thumbnail.Show(index, null);
                // Each thumbnail adds its own handler to the one button, so a single press replays
                // them all. Show is passed as Hide's callback, to follow the hiding.
                Object
                    .Require<LattixUGUIButton>("Again")
                    .AddButtonPressedHandlerNoButton(() => thumbnail.Hide(index, () => thumbnail.Show(index, null)));
            }
        }
    }
}
