using System.Numerics;

namespace Zorvane;

partial class LevelSelectScrollMenuItem
{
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
            Asleep(),
            MenuArt.Picture("Island", "level-island"),
            MenuArt.Picture("Tile", "level-tile"),
            StarRow("StarsHolder", "star_holder"),
            StarRow("Stars", "star"),
            emblem,
            MenuParts.Group("Title", 0, 0, Number("Text", size: 64), key),
            Padlock.Template("Padlock", 44, -32, 0.85f),
            UnlockEffect(),
        };
    }

    /// <summary>Builds a pale, solid copy of the tile, so that the scenery doesn't show through while it is locked.</summary>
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
            awards
        );
        copy.Add(new CanvasGroup { IgnoresOuterGroups = true });
        var material = MenuArt.CreateMaterial("asleep");
        foreach (var image in copy.GetAllInChildren<Image>(includeInactive: true))
            image.Material = material;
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
