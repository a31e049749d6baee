/*
 * Checks that the shipped content is complete: each concrete kind of obstacle, power-up, boost
 * area and loose scenery must turn up in a shipped level, with its model and sounds. The main test
 * solves the levels of all racing packs, collects the types it meets in one set, adds the
 * power-ups that some level offers, and finally subtracts that set from the types found by
 * reflection. CanAct loads a level to see whether a power-up has anything to work on there.
 */
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class HazardContentTests : IDisposable
{
    readonly RaceWorld _race = new();

    public void Dispose() => _race.Dispose();

    [Fact]
    public void Every_obstacle_and_powerup_can_be_met_on_a_shipped_track_and_has_a_model_and_a_sound()
    {
        _race.DownloadPacks();
        var (files, resources) = (GameService.FileManager, GameService.Resources);
        var levels = files
            .GetAllRacingPackManifests()
            .SelectMany(pack => pack.Pack.Select(level => files.LoadRacingLevel(pack.PackName, level)))
            .Select(text => SerializedRacingGrid.Parse(text)!.Solve())
            .ToList();
        // Gathers runtime types from both loops below; what is still missing from it at the end
        // fails the test.
        var met = new HashSet<Type>();
        foreach (var level in levels)
        {
            _race.Load(level);
            // A level without obstacle data counts as zero, so the track must then be empty as
            // well.
            Assert.Equal(level.RacingObstaclesData.ObstaclesData?.Count ?? 0, _race.Track.Obstacles.Count);
            foreach (var item in _race.Track.Obstacles)
            {
                Assert.NotNull(item.GetInChildren<LodMeshRenderer>());
                // An item is looked up as obstacle, then as pad, then as loose scenery. Require
                // comes last, so an item that is none of the three fails here.
                met.Add(
                    (
                        item.Get<BaseRacingObstacle>()
                        ?? item.Get<TrackPowerup>()
                        ?? (Component)item.Require<LooseScenery>()
                    ).GetType()
                );
                if (item.Get<BaseRacingObstacle>() is { } obstacle)
                    AssertAudible(obstacle.ApplySFX);
            }
        }

        foreach (var manifest in files.GetAllPowerupManifests())
        {
            var data = resources.Load<PowerupData>(manifest.AssetBundle, manifest.PowerupDataName)!;
            Assert.NotNull(resources.Load<Texture>(data.PowerupAssetBundle, data.IconUIName));
            Assert.NotNull(resources.Load<Texture>(data.PowerupAssetBundle, data.IconGlowName));
            Assert.NotNull(resources.Load<SceneObject>(manifest.AssetBundle, manifest.PowerupName));
            var powerup = resources
                .Load<SceneObject>(data.PowerupAssetBundle, data.PowerupTemplate)!
                .Require<BasePowerup>();
            AssertAudible(powerup.TriggerSFX);
            // Must come before CanAct, which loads the levels with the power-up selected here.
            RaceWorld.SelectPowerup(manifest.PowerupName);
            // An absent or empty list of names means that the level allows every power-up;
            // otherwise the list must hold this one's name.
            var offered = levels.Where(level =>
                level.CanUsePowerups
                && (level.UseablePowerups is not { Count: > 0 } names || names.Contains(manifest.PowerupName))
            );
            Assert.All(offered, level => Assert.True(CanAct(data, level), manifest.PowerupName));
            // A power-up that no level offers passes the check above on an empty sequence, but
            // stays out of the set and so fails at the end.
            if (offered.Any())
                met.Add(powerup.GetType());
        }

        Type[] families =
        [
            typeof(BaseRacingObstacle),
            typeof(BasePowerup),
            typeof(SpeedBoostArea),
            typeof(LooseScenery),
        ];
        // Reflection finds the kinds, so a new concrete subclass is covered without a change here,
        // and must be used in a shipped level.
        var kinds = typeof(BasePowerup)
            .Assembly.GetTypes()
            .Where(type => !type.IsAbstract && families.Any(type.IsAssignableTo));
        Assert.Empty(kinds.Except(met));
    }

    [Fact]
    public void No_obstacle_replaces_another_template_of_its_name() =>
        Assert.All(ObstacleTemplates.All, kind => Assert.Single(_race.World.Templates.Names, kind.Type));

    /// <summary>
    /// Loads the level and asks whether the power-up can take effect: one set off by hand needs a
    /// pad that carries data, an automatic one without an obstacle condition needs an opponent, and
    /// the others need an obstacle they react to.
    /// </summary>
    bool CanAct(PowerupData powerup, SerializedRacingGrid level)
    {
        _race.Load(level);
        var track = _race.Track;
        if (!powerup.UseAutomatically)
            return track.Object.GetAllInChildren<TrackPowerup>().Exists(pad => pad.Data is not null);
        return powerup.UseWhenHitObstacle is null
            ? track.Opponents.Count > 0
            : track.Obstacles.Any(item => powerup.UseOnCollision(item.Name));
    }

    static void AssertAudible(AssetBundleSFXData sound)
    {
        Assert.True(sound.CanPlay(out var bundle, out var clip));
        // Clips in "resources" are exempt from the lookup; for any other bundle the clip must
        // exist as an asset.
        Assert.True(bundle == "resources" || GameService.Resources.AssetExists(bundle, clip), clip);
    }
}
