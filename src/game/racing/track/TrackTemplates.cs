namespace Zorvane.Racing;

/// <summary>Joins the looks of pieces and items to their colliders and behaviour.</summary>
static class TrackTemplates
{
    public const string Star = "RacingStar";
    public const string MegaStar = "RacingMegaStar";
    public const string Objective = "RacingObjective";

    /// <summary>Small enough that a car in the middle of the road misses what lies in a side lane, also on Easy.</summary>
    const float SideLaneRadius = 0.3f;

    public static void Register(Templates templates)
    {
        const string shared = ZVRacingData.SharedBundle;
        templates.Add(shared, Star, StarTemplate);
        templates.Add(shared, MegaStar, MegaStarTemplate);
        templates.Add(shared, nameof(LooseScenery), () => new SceneObject { new LooseScenery() });
        templates.Add(shared, RacingGameFinishLine.EffectTemplate, EffectLooks.RaceComplete);
        templates.Add("racingtutorialpack", Objective, () => ObjectiveTemplate(RaceTheme.Meadow));
        templates.Add("racingharbourpack", Objective, () => ObjectiveTemplate(RaceTheme.Harbour));
        templates.Add("racingsnowpack", Objective, () => ObjectiveTemplate(RaceTheme.Snow));
    }

    public static RaceTheme ThemeOf(string pieceBundle) =>
        pieceBundle switch
        {
            "racing_track_harbour" => RaceTheme.Harbour,
            "racing_track_snow" => RaceTheme.Snow,
            _ => RaceTheme.Meadow,
        };

    /// <summary>
    /// Builds a piece as it looks in a track's world, which needn't be that of its own bundle. Returns null if it has no
    /// look.
    /// </summary>
    public static SceneObject? Piece(TrackPieceData data, RaceTheme theme)
    {
        if (TrackLooks.Piece(theme, data.TemplateName ?? "") is not { } look)
            return null;
        if (Enumerable.Range(0, TrackPieceData.Sides).All(data.IsOpen))
            RacingGameCrossroads.AddTo(look);
        var piece = new SceneObject(data.Name) { look };
        foreach (var collider in PieceColliders.Of(data))
            piece.Add(collider);
        return piece;
    }

    static SceneObject StarTemplate() =>
        Collectable(ItemLooks.Star(), SideLaneRadius, new() { CollectSFX = AssetBundleSFXData.Shared("SndStar") });

    static SceneObject MegaStarTemplate() =>
        Collectable(
            ItemLooks.MegaStar(),
            0.4f,
            new()
            {
                CollectionScore = 5,
                MegaStar = true,
                CollectSFX = AssetBundleSFXData.Common(Sounds.SndCollect5),
            }
        );

    static SceneObject ObjectiveTemplate(RaceTheme theme)
    {
        var look = ItemLooks.Objective(theme);
        // A shell shows its pearl only from the front.
        var facesPlayer = theme == RaceTheme.Harbour;
        if (facesPlayer)
            foreach (var shell in look.Require("Holder").Children.ToList())
                look.Require("Holder")
                    .Add(
                        new SceneObject(shell.Name)
                        {
                            new RotateToFaceRacingPlayer { RotateSpeed = 90 },
                            shell,
                        }
                    );
        return Collectable(
            look,
            SideLaneRadius,
            new CollectableObjective
            {
                RotationSpeed = facesPlayer ? 0 : 90,
                Objective = true,
                CollectionColor = Color.White,
                CollectSFX = AssetBundleSFXData.Common(Sounds.SndCollect7),
            }
        );
    }

    static SceneObject Collectable(SceneObject look, float radius, CollectableRacingItem item)
    {
        item.Target = look.Require("Holder");
        look.Add(item);
        look.Add(new SphereCollider { IsTrigger = true, Radius = radius });
        return look.OnLayer(RaceLayers.Collectables);
    }
}
