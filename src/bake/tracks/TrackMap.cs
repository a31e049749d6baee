using System.Globalization;
using Bake.Levels;
using Engine;
using Zorvane.Racing;

namespace Bake.Tracks;

/// <summary>Reads a track's text map. assets/tracks/README.md describes the format.</summary>
public sealed partial class TrackMap
{
    /// <summary>
    /// The par time's share of what the race grants for the road's length. The full time would pay a bonus to a car that
    /// nobody steers, too.
    /// </summary>
    const float ParShare = 0.8f;

    static readonly Dictionary<string, string> _roads = new()
    {
        ["S"] = "Start",
        ["─"] = "RoadH",
        ["│"] = "RoadV",
        ["┘"] = "CornerLU",
        ["└"] = "CornerUR",
        ["┌"] = "CornerRD",
        ["┐"] = "CornerDL",
        ["┼"] = "Cross",
        ["━"] = "Road3",
        ["═"] = "BridgeH",
        ["║"] = "BridgeV",
        ["╝"] = "BridgeLU",
        ["╚"] = "BridgeUR",
        ["╔"] = "BridgeRD",
        ["╗"] = "BridgeDL",
        [">"] = "RampR",
        ["<"] = "RampL",
        ["^"] = "RampU",
        ["v"] = "RampD",
        ["→"] = "JumpR",
        ["←"] = "JumpL",
        ["↑"] = "JumpU",
        ["↓"] = "JumpD",
        ["F"] = "Finish",
        ["."] = PieceSet.DefaultScenery,
    };

    static readonly string[] _settingNames =
    [
        "world",
        "seed",
        "lesson",
        "opponent",
        "objectives",
        "obstacles",
        "decoys",
        "wrong",
        "vehicles",
        "drivers",
        "powerups",
    ];

    readonly Dictionary<string, string> _settings = [];
    readonly List<string[]> _rows = [];
    readonly SortedDictionary<int, SerializedUsableRacingTile> _usable = [];
    readonly string _assets;
    readonly PieceSet _set;
    readonly TrackDraft _draft;

    TrackMap(string text, string assets)
    {
        foreach (var (_, line) in MapText.Lines(text))
        {
            if (!line.Contains(':', StringComparison.Ordinal))
                _rows.Add(Words(line));
            else if (
                MapText.Pair(line) is var (name, value)
                && !(_settingNames.Contains(name) && _settings.TryAdd(name, value))
            )
                throw new InvalidDataException($"\"{name}\" is unknown or given twice");
        }
        if (_rows.Count != GridGeometry.MAX_Y_TILES || _rows.Exists(row => row.Length != GridGeometry.MAX_X_TILES))
            throw new InvalidDataException("the map needs 6 rows of 12 cells");
        _assets = assets;
        _set = PieceSet.OfWorld(assets, Setting("world"));
        _draft = new TrackDraft(_set);
    }

    /// <summary>
    /// Returns the map's document. Throws an <see cref="InvalidDataException"/> that names its first fault.
    /// </summary>
    /// <param name="assets">The assets folder, which holds the piece sets and the packs' obstacle lists.</param>
    public static SerializedRacingGrid Read(string text, string assets) => new TrackMap(text, assets).Build();

    SerializedRacingGrid Build()
    {
        PlacePieces();
        var path = CheckPath();
        var seeds = TrackSeeds.From(Setting("seed") is "" ? SerializedRacingGrid.DefaultSeed : Number(Setting("seed")));
        var prePlaced = PlaceWrongPieces();
        var track = SerializedRacingGrid.Of(_draft, path, isOpenEnded: false, seeds);
        AddItems(track, path);
        track.CorrectPathLength = (int)MathF.Round(path.Count * ParShare);
        track.UseableTiles = [.. _usable.Values];
        track.RedHerringTiles = [.. Words(Setting("decoys")).Select(Decoy)];
        track.PrePlacedUsableTiles = prePlaced;
        track.UsableVehicles = [.. Words(Setting("vehicles"))];
        track.UseableDrivers = [.. Words(Setting("drivers"))];
        track.CanUsePowerups = Setting("powerups") != "none";
        track.UseablePowerups = track.CanUsePowerups ? Powerups(track) : [];
        track.TutorialStepToUse = Setting("lesson") is "" ? null : "RacingTutorialStep" + Number(Setting("lesson"));
        return track;
    }

    /// <summary>
    /// Returns the named power-ups; or by default, and for "all but" some, all others that can do something on the track.
    /// </summary>
    List<string> Powerups(SerializedRacingGrid track)
    {
        var (names, omitted) = Words(Setting("powerups")) switch
        {
            ["all", "but", .. var others] => ([], others),
            var named => (named, Array.Empty<string>()),
        };
        if (names.Concat(omitted).Except(PowerupTemplates.Names).FirstOrDefault() is { } unknown)
            throw new InvalidDataException($"there is no power-up \"{unknown}\"");
        var useful = PowerupTemplates.Names.Where(name => DataOf(name).CanActOn(track)).ToList();
        if (names.Except(useful).FirstOrDefault() is { } useless)
            throw new InvalidDataException($"nothing on the track sets off {useless}");
        return names.Length > 0 ? [.. names] : [.. useful.Except(omitted)];
    }

    PowerupData DataOf(string powerup) =>
        Json.Read<PowerupData>(
            File.ReadAllText(
                Path.Combine(
                    _assets,
                    "bundles",
                    "racing_powerups_" + powerup.ToLowerInvariant(),
                    "data",
                    powerup + "Data.json"
                )
            )
        )!;

    void PlacePieces()
    {
        foreach (var (x, y) in GridGeometry.Cells.Where(cell => _rows[cell.Y][cell.X] != "~"))
        {
            var word = _rows[y][x];
            var symbol = word.TrimEnd("0123456789".ToCharArray());
            var piece = PieceFor(symbol);
            if (!_draft.TryPlace(piece, x, y))
                throw new InvalidDataException($"{piece.Name} at {x},{y} overlaps another piece or the edge");
            if (symbol != word && !_usable.TryAdd(Number(word[symbol.Length..]), new(piece, x, y)))
                throw new InvalidDataException($"two pieces have the number {word[symbol.Length..]}");
        }
        // On Easy, a piece dropped on an empty cell that is no target would be lost.
        foreach (var (x, y) in GridGeometry.Cells.Where(cell => _draft.GetDataFromTile(cell.X, cell.Y) is null))
            throw new InvalidDataException($"no piece covers {x},{y}");
        if (_usable.Count == 0)
            throw new InvalidDataException("no piece is numbered, so the child has nothing to place");
    }

    /// <summary>Returns a road by its symbol, or scenery by the beginning of its name.</summary>
    TrackPieceData PieceFor(string symbol) =>
        _roads.TryGetValue(symbol, out var name) ? _set[name]
        : _set
            .Pieces.Where(piece => piece is { TrackType: TrackType.Scenery, UseInCarousel: true })
            .Where(piece => piece.Name.StartsWith(symbol, StringComparison.Ordinal))
            .ToList()
            is [var scenery]
            ? scenery
        : throw new InvalidDataException($"\"{symbol}\" doesn't name exactly one piece");

    /// <summary>Returns the path, and turns the finish piece towards the road.</summary>
    List<RacingTrackPathItem> CheckPath()
    {
        var check = _draft.Check();
        if (!check.ReachesFinish || check.Path.Count < ItemGenerator.MinPathItems)
            throw new InvalidDataException(
                $"the road breaks off or ends too early at {check.NextCell.X},{check.NextCell.Y}"
            );
        if (check.Path[^1].ExitHeight > 0)
            throw new InvalidDataException("the road must reach the finish on the ground");
        var entry = GridGeometry.Opposite(check.Arrival!.Value);
        _draft.Turn(
            check.NextCell.X,
            check.NextCell.Y,
            _set.Pieces.First(piece => piece.IsEndTile && piece.IsOpen(entry)).Name
        );
        foreach (var piece in _usable.Values)
            if (!check.Path[1..^1].Exists(item => piece.IsAt(item.GridPoint.x, item.GridPoint.y)))
                throw new InvalidDataException(
                    $"the numbered piece at {piece.x},{piece.y} isn't between start and finish"
                );
        return check.Path;
    }

    /// <summary>Puts wrong pieces into the cells of usable ones, and returns their records.</summary>
    List<SerializedUsableRacingTile> PlaceWrongPieces()
    {
        var prePlaced = new List<SerializedUsableRacingTile>();
        foreach (var entry in Entries("wrong"))
        {
            if (entry is not [var number, var symbol] || !_usable.TryGetValue(Number(number), out var target))
                throw new InvalidDataException("each entry of \"wrong\" is a piece's number and a symbol");
            _draft.Turn(target.x, target.y, PieceFor(symbol).Name);
            prePlaced.Add(new(PieceFor(symbol), target.x, target.y));
        }
        return prePlaced;
    }

    SerializedUsableRacingTile Decoy(string symbol) =>
        PieceFor(symbol) is var piece && _usable.Values.Any(usable => usable.Matches(piece))
            ? throw new InvalidDataException($"the decoy {piece.Name} is one of the numbered pieces")
            : new(piece, -1, -1);

    string Setting(string name) => _settings.GetValueOrDefault(name, "");

    /// <summary>Returns the words of each entry of a setting whose entries are separated by semicolons.</summary>
    IEnumerable<string[]> Entries(string name) =>
        Setting(name).Split(';', StringSplitOptions.RemoveEmptyEntries).Select(Words);

    static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    static int Number(string text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new InvalidDataException($"\"{text}\" is not a number");
}
