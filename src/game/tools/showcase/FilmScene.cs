using System.Numerics;
using Engine;

namespace Zorvane.Showcase;

/// <summary>A film with see-through parts that closes over a picture and opens again.</summary>
static class FilmScene
{
    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var sign = new SceneObject("Sign")
        {
            UiRect.Box(0, -16, 560, 290),
            new Image { Sprite = art["panel"] },
            new SceneObject("Behind")
            {
                UiRect.Fill(18),
                new Mask(),
                new SceneObject("Meadow")
                {
                    UiRect.Box(0, 0, 530, 299),
                    new RawImage { Texture = art.Texture("meadow") },
                },
                new SceneObject("Film")
                {
                    UiRect.Box(0, 0, 530, 299),
                    new RawImage(),
                    new VideoPlayer { Loop = true, MaskBelow = true },
                    new Film(),
                },
            },
        };
        yield return ShowcaseScenes.Stage("#16B8A6", sign);
    }

    sealed class Film : Component
    {
        protected override void OnStarted()
        {
            var player = Object.Get<VideoPlayer>()!;
            player.Open(Path.Combine(World.Files.Shipped, "Video", "showcase.mp4"));
            Object.Get<RawImage>()!.Texture = player.Texture;
            player.Play();
        }
    }
}
