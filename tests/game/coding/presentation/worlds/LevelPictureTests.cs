/*
 * Loads the levels of the installed packs that aren't racing packs and checks in each section that
 * the sprite renderers have a sprite. Levels supplies the pack and level names; the test then
 * fetches the pack's bundles, builds the coding scene once per difficulty and walks through its
 * sections in one world. The images are gathered along the way and saved at the end.
 */
using SkiaSharp;
using Zorvane.Core;
using Zorvane.UI;

namespace Zorvane.Tests;

/// <summary>Renders each level to an image, with a row per difficulty and a column per section.</summary>
[Trait("Trial", "Long")]
public sealed class LevelPictureTests
{
    public static TheoryData<string, string> Levels()
    {
        using var game = new GameWorld();
        var levels = new TheoryData<string, string>();
        foreach (var id in GameService.FileManager.InstalledPacks)
            if (GameService.FileManager.GetPackDataManifest(id) is { IsRacingPack: false } pack)
                foreach (var level in pack.Pack.Concat(pack.EasterEggLevels))
                    levels.Add(pack.PackName, level);
        return levels;
    }

    [Theory]
    [MemberData(nameof(Levels))]
    public void Every_renderer_in_a_level_has_a_sprite(string pack, string level)
    {
        using var game = new GameWorld(device: new Device { Locale = "en_GB", KilobytesASecond = int.MaxValue });
        foreach (var bundle in GameService.FileManager.GetPackDataManifest(pack)!.AssetBundles)
        {
            var request = game.World.Singleton<AssetPacks>().Retrieve(bundle);
            // Either sign will do, since a bundle that already exists needs no finished request.
            game.Until(() => request.IsDone || GameService.Resources.AssetBundleExists(bundle));
        }
        var progress = GameService.Data.ZVData;
        progress.SelectLevel(pack, level);
        var pictures = new List<SKBitmap>();
        var columns = 0;
        foreach (var difficulty in Enum.GetValues<Difficulty>())
        {
            progress.SetDifficulty(difficulty, track: false, manual: false);
            // The list keeps hold of the very parts that were added, because the same ones are
            // destroyed after the last section.
            var scene = CodingScene.Build().ToList();
            scene.ForEach(part => game.World.Add(part));
            var engine = game.World.Find<GameEngine>()!;
            engine.Setup(game.World.Find<InstructionBar>()!, game.World.Find<InstructionSelectorBar>()!);
            engine.Load(() => { });
            // Section 0 runs without a look at TotalSections, which is first read after 1.5
            // seconds of play. With a total of 2 the passes are 0, 1 and 2, giving three columns.
            for (var section = 0; section == 0 || section <= engine.TotalSections; section++)
            {
                if (section > 0)
                    engine.StartNextSection();
                game.Seconds(1.5);
                Assert.All(game.World.FindAll<SpriteRenderer>(), picture => Assert.NotNull(picture.Sprite));
                pictures.AddIfRequested(game.World, 0.5f);
                columns = Math.Max(columns, section + 1);
            }
            scene.ForEach(part => part.Destroy());
            game.Frames(1);
        }
        pictures.Save($"{pack} {level}", columns);
    }
}
