using System.Numerics;

namespace Zorvane;

partial class LevelSelectScrollMenuItem
{
    /// <summary>The tint of a locked tile.</summary>
    internal static readonly Color Stone = new(0.84f, 0.85f, 0.92f);

    static readonly Color _stoneShadow = new(0.71f, 0.74f, 0.9f);
    static readonly Color _numberColor = Color.Hex("#5737B8");

    internal static SceneObject Template()
    {
        var tile = new LevelSelectScrollMenuItem();
        var emblem = Emblem().Bind(out tile._emblem);
        emblem.Add(Award("Collected", "rennic_emblem", 0, 0, 56).Bind(out tile._collectedEmblem));
        var key = MenuArt.Picture("Key", "key-plain");
        key.Add(MenuArt.Picture("KeyFilled", "key-silver").Bind(out tile._keyFilled));
        var holders = StarRow("StarsHolder", "star_holder");
        var stars = StarRow("Stars", "star").Bind(out tile._stars);
        var number = Number("Text", size: 64).Bind(out tile._number);
        var stone = StoneCopy(tile).Bind(out tile._stone);
        tile._numberedParts = [holders, stars, emblem, number, stone.Require("Awards"), stone.Require("Number")];
        tile._keyParts = [key, stone.Require("Key")];
        return new SceneObject("Level")
        {
            new UiRect(),
            new CanvasGroup(),
            tile,
            new Floating { Height = 2, Seconds = 2.8f },
            MenuArt.Picture("Island", "level-island"),
            MenuArt.Picture("Tile", "level-tile"),
            holders,
            stars,
            emblem,
            MenuParts.Group("Title", 0, 0, number, key),
            stone,
            Padlock.Template("Padlock", 44, -32, 0.85f).Bind(out tile._padlock),
            UnlockEffect().Bind(out tile._unlockEffect),
        }.Bind(out tile._group);
    }

    /// <summary>Builds the tile's copy in pale stone, which covers it while it is locked.</summary>
    static SceneObject StoneCopy(LevelSelectScrollMenuItem tile)
    {
        var awards = StarRow("Awards", "star_holder");
        awards.Add(Emblem().Bind(out tile._stoneEmblem));
        var number = Number("Number", size: 64).With(new CanvasGroup { IgnoresOuterGroups = true });
        number.Bind(out tile._stoneNumber).Bind(out tile._stoneNumberGroup);
        var key = MenuArt.Picture("Key", "key-plain");
        var copy = MenuParts.Group(
            "Stone",
            0,
            0,
            MenuArt.Picture("Island", "level-island"),
            MenuArt.Picture("Tile", "level-tile"),
            awards,
            number,
            key
        );
        copy.Add(new CanvasGroup { IgnoresOuterGroups = true });
        var material = MenuArt.CreateMaterial("asleep");
        foreach (var image in copy.GetAllInChildren<Image>(includeInactive: true))
            (image.Material, image.Color) = (material, Stone);
        // Awards and the key have no outline in this material.
        foreach (var image in awards.GetAllInChildren<Image>(includeInactive: true).Append(key.Require<Image>()))
            image.Color = _stoneShadow;
        return copy;
    }

    static SceneObject Emblem() => Award("Emblem", "rennic_emblem_holder", 0, -88, 56);

    internal static SceneObject Number(string name, float size) =>
        new(name)
        {
            UiRect.Box(0, size / -32, size * 1.5f, size * 1.32f),
            new Text
            {
                Font = Widgets.Style.Font,
                Size = size,
                MinSize = size / 2,
                Color = _numberColor,
                Outline = 0.045f,
                OutlineColor = _numberColor,
            },
        };

    static SceneObject StarRow(string name, string sprite) =>
        ItemParts.Group(
            name,
            Award("Left", sprite, -46, 58, 42, angle: 16),
            Award("Middle", sprite, 0, 68, 50),
            Award("Right", sprite, 46, 58, 42, angle: -16)
        );

    static SceneObject Award(string name, string sprite, float x, float y, float size, float angle = 0) =>
        new(name, angle: angle)
        {
            UiRect.Box(x, y, size, size),
            new Image { Sprite = Widgets.GetSprite(sprite), BlocksPointers = false },
        };

    internal static SceneObject UnlockEffect() =>
        new("UnlockVFX", at: new Vector3(0, 10, 0), scale: 1.4f, active: false)
        {
            new SpriteAnimationVFX { Length = 1.2f, BaseSFX = [Sounds.SndCollect3] },
            new ParticleEmitter
            {
                Effect = ParticlePresets.StarBurst,
                Sprites = [Widgets.GetSprite("star")!],
                SortingOrder = 5,
            },
        };
}
