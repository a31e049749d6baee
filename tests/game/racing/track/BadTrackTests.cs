using Newtonsoft.Json.Linq;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class BadTrackTests : IDisposable
{
    readonly RaceWorld _race = new();

    public void Dispose() => _race.Dispose();

    [Theory]
    [InlineData("Tiles", "null", "no piece")]
    [InlineData("Tiles", "7", "unreadable")]
    [InlineData("Height", "0", "size")]
    [InlineData("Width", "2000000000", "size")]
    [InlineData("GeneratedPath", "[{\"x\":0,\"y\":3}]", "fewer than two")]
    [InlineData("GeneratedPath[1].x", "-4", "leaves the grid")]
    [InlineData("GeneratedPath[1].z", "\"NaN\"", "out of range")]
    [InlineData("OpponentData.OpponentData[0].Position.x", "3e38", "out of range")]
    [InlineData("Tiles[3].AssetBundle", "\"../resources\"", "holds a path")]
    public void A_document_that_cannot_be_raced_is_refused_with_its_reason(string path, string value, string reason)
    {
        var document = JObject.Parse(RaceWorld.WithOpponent(RaceWorld.Straight(), 5).ToJson());
        document.SelectToken(path)!.Replace(JToken.Parse(value));
        Assert.True(_race.Load(document.ToString()).WasRefused);
        Assert.Contains(reason, _race.Game.TakeError());
    }

    [Fact]
    public void An_unknown_piece_leaves_its_cell_empty_and_an_unknown_car_becomes_the_default_one()
    {
        var track = RaceWorld.Straight();
        track.Tiles![9] = track.Tiles[9] with { TileDataName = "Volcano" };
        RaceWorld.Progress.Racing.SetSelectedVehicle("shared", "AICar");
        _race.Start(track);
        _race.Finish();
        Assert.Collection(
            _race.Game.Errors,
            error => Assert.Contains("Volcano", error),
            error => Assert.Contains("no vehicle", error)
        );
        _race.Game.Errors.Clear();
    }

    [Fact]
    public void An_impossible_path_length_earns_no_more_bonus_than_the_real_one()
    {
        int Score(int length)
        {
            var track = RaceWorld.Lay("RoadH", "Finish");
            track.CorrectPathLength = length;
            _race.Start(track);
            _race.Finish();
            return _race.Engine.Score;
        }

        Assert.Equal(Score(3), Score(200_000));
    }

    [Fact]
    public void Randomly_damaged_documents_are_raced_or_refused_without_an_exception()
    {
        JToken[] junk =
        [
            .. JArray.Parse(
                "[null, -1, 0, 5, 99999999999, 0.0, -400.5, 1e30, 'NaN', '', 'Cross', 'RacingStar', 'AICar', 'shared', '/a', [], [null], {}, true, false]"
            ),
        ];
        var random = new Random(5);
        var track = RandomTracks.Document(3, withOpponent: true, obstacles: [nameof(LooseScenery)]);
        track.StarData.StarData = [.. track.StarData.StarData!.Take(3)];
        // Covered cells need no decoration, which keeps each race quick to build.
        track.Tiles = track.Tiles!.ConvertAll(tile => tile with { IsUsedByAnotherTile = tile.IsNull() });
        var sound = JObject.Parse(track.ToJson());
        var raced = 0;
        for (var round = 0; round < 2000; round++)
        {
            var document = (JObject)sound.DeepClone();
            for (var faults = random.Next(1, 4); faults > 0; faults--)
            {
                var values = document
                    .Properties()
                    .ElementAt(random.Next(document.Count))
                    .Descendants()
                    .Where(token => token is not JProperty)
                    .ToList();
                var value = values[random.Next(values.Count)];
                // Most values of another type would merely make the text unreadable.
                var fitting = junk.Where(other => other.Type == value.Type || other.Type == JTokenType.Null).ToArray();
                value.Replace(random.GetItems(random.Next(10) == 0 ? junk : fitting, 1)[0]);
            }
            var text = document.ToString(Newtonsoft.Json.Formatting.None);
            var trial = _race.Load(round % 20 == 0 ? text[..random.Next(1, text.Length)] : text);
            Assert.True(trial.IsLoaded != trial.WasRefused, text);
            if (trial.IsLoaded)
            {
                raced++;
                trial.Start(countdown: 0);
                trial.Drive(() => null, seconds: 0.1f);
            }
        }
        Assert.InRange(raced, 200, 1800);
        Assert.DoesNotContain(_race.Game.Errors, error => error.Contains("Exception", StringComparison.Ordinal));
        _race.Game.Errors.Clear();
    }
}
