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
        var emblem = Emblem();
        emblem.Add(Award("Collected", "rennic_emblem", 0, 0, 56));
        var key = MenuArt.Picture("Key", "key-plain");
        key.Add(MenuArt.Picture("KeyFilled", "key-silver"));
        return new SceneObject("Level")
        {
            new UiRect(),
            new CanvasGroup(),
            new LevelSelectScrollMenuItem(),
            new Floating { Height = 2, Seconds = 2.8f },
            MenuArt.Picture("Island", "level-island"),
            MenuArt.Picture("Tile", "level-tile"),
            StarRow("StarsHolder", "star_holder"),
            StarRow("Stars", "star"),
            emblem,
            MenuParts.Group("Title", 0, 0, Number("Text", size: 64), key),
            Asleep(),
            Padlock.Template("Padlock", 44, -32, 0.85f),
            UnlockEffect(),
        };
    }

    /// <summary>Builds the tile's copy in pale stone, which covers it while it is locked.</summary>
    static SceneObject Asleep()
    {
        var awards = StarRow("Awards", "star_holder");
        awards.Add(Emblem());
        var copy = MenuParts.Group(
            "Asleep",
            0,
            0,
            MenuArt.Picture("Island", "level-island"),
            MenuArt.Picture("Tile", "level-tile"),
            awards,
            Number("Number", size: 64).With(new CanvasGroup { IgnoresOuterGroups = true }),
            MenuArt.Picture("Key", "key-plain")
        );
        copy.Add(new CanvasGroup { IgnoresOuterGroups = true });
        var material = MenuArt.CreateMaterial("asleep");
        foreach (var image in copy.GetAllInChildren<Image>(includeInactive: true))
            (image.Material, image.Color) = (material, Stone);
        // Awards and the key have no outline in this material.
        foreach (var image in awards.GetAllInChildren<Image>(includeInactive: true).Append(copy.Require<Image>("Key")))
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
