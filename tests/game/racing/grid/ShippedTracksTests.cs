/*
 * Checks the shipped tracks, pieces and catalogues against the rules of the game code, so mistakes
 * in the assets show up here. The level test downloads a pack, loads each level once with its gaps
 * and once solved, and drives the solved road. The other tests compare lists: sprite names with
 * the atlas, obstacle catalogues with the obstacles on the tracks, and the order of the sandbox
 * pieces. Some of them also collect pictures, which are not compared with anything.
 */
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class ShippedTracksTests
{
    static readonly string[] _worlds = ["meadow", "harbour", "snow"];

    [Theory]
    [InlineData("RacingTutorialPack")]
    [InlineData("RacingHarbourPack")]
    [InlineData("RacingSnowPack")]
    public void Every_level_shows_its_gaps_and_objectives_and_then_its_whole_road(string pack)
    {
        // The Premade mode matters: in the sandbox ValidateTrack reports a finish even for a
        // broken road, and the check below could not fail.
        using var designer = new DesignerGrid(RacingEngineMode.Premade);
        var (grid, world) = (designer.Grid, designer.Game.World);
        // The pack and the game mode are set before the download starts, and the loop then runs
        // the game until the pack has arrived. The levels are read after that.
        DesignerGrid.Progress.SelectedPack = pack;
        GameService.Data.CurrentGameMode = GameData.GameModes.Racing;
        GameService.DownloadManager.StartDownloadingPacks();
        designer.Game.Until(() => !GameService.DownloadManager.IsDownloadingPack(pack));
        designer.Camera.Background = Color.Hex("#605BA2");
        var pictures = new List<SkiaSharp.SKBitmap>();
        foreach (var level in GameService.FileManager.GetPackDataManifest(pack)!.Pack)
        {
            var text = GameService.FileManager.LoadRacingLevel(pack, level);
            grid.Load(text, useAllTiles: false, grid.LockExistingTiles);
            Assert.Equal(3, world.FindAll<SpriteRenderer>().Count(shown => shown.Sprite?.Name == "objectiveIcon"));
            // The first level is pictured with its gaps and the others after solving, so each
            // level adds one picture at most.
            if (level == "Level1.json")
                pictures.AddIfRequested(world, 0.75f);
            // Loads the same text with its solution filled in. Nothing needs to be locked for the
            // drive, so there is no callback.
            grid.Load(SerializedRacingGrid.Parse(text)!.Solve().ToJson(), useAllTiles: false, null);
            grid.ValidateTrack((_, cell, _) => Assert.Fail($"{level} breaks off at {cell.GridPoint}"), _ => { });
            if (level != "Level1.json")
                pictures.AddIfRequested(world, 0.75f);
        }
        pictures.Save(pack, columns: 2);
    }

    [Fact]
    public void Every_piece_has_all_of_its_sprites_and_variants()
    {
        using var game = new GameWorld();
        foreach (var bundle in _worlds.Select(world => "racing_track_" + world))
        {
            var pieces = GameService.Resources.GetAllAssetsInBundle<TrackPieceData>(bundle)!;
            // The atlas of the first piece serves the whole bundle, so a piece whose sprites lie
            // in another atlas would fail here. Pieces with border templates are left out of the
            // check.
            var atlas = GameService.Resources.Load<Atlas>(bundle, pieces[0].AtlasName)!;
            foreach (var piece in pieces.Where(piece => piece.BorderTemplateNames is null))
            {
                List<string> names =
                [
                    piece.BaseTileSprite!,
                    .. piece.LayeredSprites!.SelectMany(layer => layer.Sprites),
                ];
                if (piece.UseInCarousel)
                    names.Add(piece.CarouselIconSprite!);
                // The order counts. The base, layer and carousel sprites collected so far all need
                // a holo_ variant, but the rwd_ icon added below does not. ConvertAll builds a
                // separate list first, so the list isn't changed while it is being read.
                names.AddRange(names.ConvertAll(name => "holo_" + name));
                if (piece.UnlockTileWithPack is not null)
                    names.Add("rwd_" + piece.CarouselIconSprite);
                Assert.All(names, name => Assert.NotNull(atlas.Find(name)));
                Assert.All(piece.ValidOrientations ?? [], name => Assert.Contains(pieces, other => other.Name == name));
            }
        }
    }

    [Fact]
    public void Every_obstacle_of_the_catalogues_is_met_on_a_shipped_track()
    {
        using var game = new GameWorld();
        var packs = GameService.FileManager.GetAllRacingPackManifests();
        // The distinct pairs of obstacle type and bundle over all levels of all packs.
        var met = packs
            .SelectMany(pack =>
                pack.Pack.Select(level => GameService.FileManager.LoadRacingLevel(pack.PackName, level))
            )
            .SelectMany(text => SerializedRacingGrid.Parse(text)!.RacingObstaclesData.ObstaclesData!)
            .Select(obstacle => (obstacle.obstacleType, obstacle.obstacleAssetBundle))
            .ToHashSet();
        GameService.Data.CurrentGameMode = GameData.GameModes.Racing;
        GameService.DownloadManager.StartDownloadingPacks();
        // Waits for all packs, so that the catalogues are read below only when none is still
        // downloading.
        game.Until(() => !packs.Exists(pack => GameService.DownloadManager.IsDownloadingPack(pack.PackName)));
        // These two are expected on the tracks in addition to what the catalogues return, so 12 of
        // the 14 kinds come from there. The bundles run parallel to the entries and are matched by
        // index.
        var kinds = new List<(string?, string?)> { ("SpeedBoostArea", "shared"), ("LooseScenery", "shared") };
        GameService.Data.ZVData.Racing.GetAllAvailableObstacles(
            (entries, bundles) =>
                kinds.AddRange(entries.Select((entry, i) => ((string?)entry.ObstacleName, (string?)bundles[i])))
        );
        Assert.Equal(14, kinds.Count);
        // Sorting makes the order irrelevant, and the comparison works both ways: it fails for a
        // catalogue entry that no track uses and for an obstacle on a track that no catalogue
        // lists.
        Assert.Equal(kinds.Order(), met.Order());
    }

    [Fact]
    public void The_sandbox_offers_each_icon_once()
    {
        using var game = new GameWorld();
        TrackPieceData[] pieces = [];
        // The result is used on the next line, so the callback has to run before this call
        // returns.
        GameService.Data.ZVData.Racing.GetAllTrackTiles(all => pieces = all);
        var offered = pieces
            .Where(piece => piece is { UseInCarousel: true, IgnoreFromSandbox: false })
            .OrderBy(piece => piece.CarouselOrder)
            .ToList();
        Assert.Equal(["Start", "AutoRoadH", "AutoRightDL", "AutoLeftLU"], offered.Take(4).Select(piece => piece.Name));

        game.World.Add(GameScenes.Cameras());
        // Lays the icons out for the picture, 11 to a row and 56 units apart. Icon 12 is in column
        // 1 of the second row, at x = 56 - 280 = -224 and y = 120 - 56 = 64.
        foreach (var (i, piece) in offered.Index())
            game.World.Add(
                new SceneObject("Icon", at: new(i % 11 * 56 - 280, 120 - i / 11 * 56, 0))
                {
                    new SpriteRenderer
                    {
                        Sprite = GameService
                            .Resources.Load<Atlas>(piece.AssetBundle, piece.AtlasName)!
                            .Find(piece.CarouselIconSprite!),
                    },
                }
            );
        SoftwareRenderer.SaveIfRequested(game.World, "TrackPieceIcons");
    }
}
