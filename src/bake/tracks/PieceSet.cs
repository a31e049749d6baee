using System.Text;
using Engine;
using Zorvane.Racing;

namespace Bake.Tracks;

/// <summary>
/// The track pieces of one world, read from the file "set.json" in a bundle's folder "pieces/ATLAS". Every world has
/// the same road pieces and its own scenery.
/// </summary>
public sealed class PieceSet
{
    public const string FileName = "set.json";
    public const string DefaultScenery = RacingTrackBuilder.DefaultDecoration;

    /// <summary>
    /// The self-turning pieces, each with its shapes for a road that arrives heading right, down, left, up.
    /// </summary>
    static readonly (string Name, string[] Shapes)[] _turning =
    [
        ("AutoRoad", ["RoadH", "RoadV", "RoadH", "RoadV"]),
        ("AutoRight", ["CornerDL", "CornerLU", "CornerUR", "CornerRD"]),
        ("AutoLeft", ["CornerLU", "CornerUR", "CornerRD", "CornerDL"]),
        ("AutoBridge", ["BridgeH", "BridgeV", "BridgeH", "BridgeV"]),
        ("AutoBridgeRight", ["BridgeDL", "BridgeLU", "BridgeUR", "BridgeRD"]),
        ("AutoBridgeLeft", ["BridgeLU", "BridgeUR", "BridgeRD", "BridgeDL"]),
    ];

    /// <summary>The road pieces of the sandbox, in the carousel's order.</summary>
    static readonly string[] _sandbox =
    [
        "Start",
        "AutoRoadH",
        "AutoRightDL",
        "AutoLeftLU",
        "Cross",
        "RampR",
        "AutoBridgeH",
        "RampL",
        "JumpR",
        "AutoBridgeRightDL",
        "AutoBridgeLeftLU",
        "RampU",
        "RampD",
        "JumpL",
        "JumpU",
        "JumpD",
        "Road3",
    ];

    readonly string _folder;
    readonly string _bundle;
    readonly string _atlas;
    readonly Settings _settings;

    PieceSet(string folder)
    {
        _folder = folder;
        _atlas = Path.GetFileName(folder);
        _bundle = Path.GetFileName(Path.GetFullPath(Path.Combine(folder, "..", "..")));
        _settings =
            Json.Read<Settings>(File.ReadAllText(Path.Combine(folder, FileName)))
            ?? throw new InvalidDataException($"{FileName} is empty");
        Pieces = [.. RoadShape.All.Select(Road), .. TurningRoads(), .. _settings.Scenery.Select(Scenery), Borders()];
    }

    public IReadOnlyList<TrackPieceData> Pieces { get; }

    /// <summary>The racing pack that plays in this world.</summary>
    public string Pack => _settings.Pack;

    public static PieceSet Read(string folder) => new(folder);

    /// <summary>Reads the set of a world, such as "meadow", from the assets folder.</summary>
    public static PieceSet OfWorld(string assets, string world)
    {
        var folder = Path.Combine(assets, "bundles", "racing_track_" + world, "pieces", world + "Pieces");
        return Directory.Exists(folder)
            ? new(folder)
            : throw new InvalidDataException($"there is no world \"{world}\"");
    }

    public TrackPieceData this[string name] =>
        Pieces.FirstOrDefault(piece => piece.Name == name)
        ?? throw new InvalidDataException($"{_bundle} has no piece \"{name}\"");

    /// <summary>Returns a data asset for each piece, and the atlas of their sprites.</summary>
    public BakedContent Bake()
    {
        var sprites = Pieces
            .SelectMany(new PieceSprites(_folder, _settings.Palette).Of)
            .DistinctBy(sprite => sprite.Name);
        return BakedContent.Join([.. Pieces.Select(DataAsset), AtlasMaker.Make(_atlas, [.. sprites])]);
    }

    static BakedContent DataAsset(TrackPieceData piece) =>
        BakedContent.File(
            "data",
            piece.Name,
            ".json",
            Encoding.UTF8.GetBytes(Json.Write(piece)),
            nameof(TrackPieceData)
        );

    TrackPieceData Piece(string name, int width = 1, int height = 1) =>
        new()
        {
            Name = name,
            TemplateName = name,
            AssetBundle = _bundle,
            AtlasName = _atlas,
            CarouselIconSprite = "icon_" + name,
            BaseTileSprite = $"ground_{width}x{height}",
            LayeredSprites = [new() { Sprites = [name] }],
            GridTilesWidth = width,
            GridTilesHeight = height,
        };

    TrackPieceData Road(RoadShape shape)
    {
        var piece = Piece(shape.Name, shape.Width);
        (piece.Direction, piece.Height) = (shape.Direction, shape.Height);
        (piece.IsStartTile, piece.IsEndTile) = (shape.Kind == RoadKind.Start, shape.Kind == RoadKind.Finish);
        OfferInSandbox(piece);
        return piece;
    }

    void OfferInSandbox(TrackPieceData piece)
    {
        var place = _settings.HasSandboxRoads ? Array.IndexOf(_sandbox, piece.Name) : -1;
        piece.IgnoreFromSandbox = place < 0;
        piece.CarouselOrder = place < 0 ? _sandbox.Length + _settings.CarouselOrder : place;
    }

    /// <summary>
    /// Returns the variants of the self-turning pieces. They share an icon, and the catalogue keeps only the first
    /// piece with an icon, so the carousel's variant comes first.
    /// </summary>
    IEnumerable<TrackPieceData> TurningRoads()
    {
        foreach (var (family, shapeNames) in _settings.HasSandboxRoads ? _turning : [])
        {
            var shapes = Array.ConvertAll(shapeNames, name => RoadShape.All.Single(shape => shape.Name == name));
            foreach (var shape in shapes.Distinct())
            {
                var piece = Road(shape);
                (piece.Name, piece.CarouselIconSprite) = (NameOf(shape), "icon_" + family);
                (piece.AutoDetectOrientation, piece.ValidOrientations) = (true, [.. shapes.Select(NameOf)]);
                piece.UseInCarousel = shape == shapes[0];
                OfferInSandbox(piece);
                yield return piece;
            }

            string NameOf(RoadShape shape) =>
                family
                + shape.Open switch
                {
                    "LR" => "H",
                    "UD" => "V",
                    var bend => bend,
                };
        }
    }

    TrackPieceData Scenery(SceneryEntry entry, int index)
    {
        var piece = Piece(entry.Name, entry.Width, entry.Height);
        var entries = TrackPieceData.Sides * entry.Width + entry.Height - 1;
        (piece.TrackType, piece.Direction, piece.Height) = (TrackType.Scenery, new int[entries], new float[entries]);
        piece.CarouselOrder = _settings.CarouselOrder + index;
        piece.AllowFullRotations = entry is { Width: 1, Height: 1 };
        piece.UseInCarousel = entry.Name != DefaultScenery;
        if (entry.Variants > 1)
            piece.LayeredSprites![0].Sprites =
            [
                .. Enumerable.Range(1, entry.Variants).Select(i => $"{entry.Name}-{i}"),
            ];
        if (entry.Reward > 0)
        {
            (piece.UnlockTileWithPack, piece.UnlockAtFullyCompletedLevel) = (_settings.Pack, entry.Reward);
            piece.TrackingID = _settings.CarouselOrder + entry.Reward;
        }
        return piece;
    }

    TrackPieceData Borders() =>
        new()
        {
            Name = "Borders",
            AssetBundle = _bundle,
            AtlasName = _atlas,
            TrackType = TrackType.Scenery,
            UseInCarousel = false,
            BorderTemplateNames = _settings.Borders,
        };

    /// <param name="Pack">The pack whose levels unlock the rewards.</param>
    /// <param name="CarouselOrder">The place of the first scenery piece in the carousel.</param>
    /// <param name="HasSandboxRoads">True for the one set whose roads the sandbox offers.</param>
    sealed record Settings(
        string Pack,
        int CarouselOrder,
        bool HasSandboxRoads,
        Palette Palette,
        List<string> Borders,
        List<SceneryEntry> Scenery
    );

    sealed record SceneryEntry
    {
        public string Name { get; init; } = "";

        /// <summary>The number of fully completed levels that unlocks the piece; 0 if it is free.</summary>
        public int Reward { get; init; }

        /// <summary>If above 1, the drawings are the files NAME-1.svg, NAME-2.svg and so on.</summary>
        public int Variants { get; init; } = 1;
        public int Width { get; init; } = 1;
        public int Height { get; init; } = 1;
    }
}
