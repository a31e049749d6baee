using System.Numerics;

namespace Zorvane.Racing;

partial class RacingUIOverlay
{
    static readonly Vector2 _topLeft = new(0, 1);
    static readonly Vector2 _topMiddle = new(0.5f, 1);

    internal static SceneObject Template()
    {
        var view = new RacingUIOverlay();
        var star = Widgets.GetSprite("star")!;
        var score = RaceArt.Counter("ScoreBox", UiRect.At(_topLeft, 62, -28, 88, 35), star);
        var timer = RaceArt.Counter("Timer", UiRect.At(Vector2.One, -108, -28, 88, 35));
        score.Require("Label").Bind(out view._starLabel);
        score.Require("Icon").Bind(out view._starIcon);
        timer.Require("Label").Bind(out view._timeLabel);
        view._collectables = ObjectiveSlots("Objective");
        return new SceneObject
        {
            view,
            Widgets
                .Canvas("UICanvas", ViewLayers.TopBar)
                .With(
                    MenuParts
                        .Group(
                            "Collectables",
                            0,
                            -28,
                            [.. ObjectiveSlots("Objective-holder", isHolder: true), .. view._collectables]
                        )
                        .AnchoredAt(_topMiddle.X, _topMiddle.Y)
                        .Bind(out view._holders),
                    PowerupPanel(view),
                    RaceArt.Objective("CollectedEmblem", UiRect.Box(0, 0, 1, 1)).Bind(out view._collectedEmblem),
                    Widgets.Button("PauseButton", UiRect.At(Vector2.One, -31, -28, 45, 45), "pause")
                ),
            Widgets
                .Canvas("TextUICanvas", ViewLayers.TopBar + 1)
                .With(score, timer, FlyingStars(star).Bind(out view._starParticles)),
        };
    }

    static SceneObject[] ObjectiveSlots(string name, bool isHolder = false) =>
        [
            .. Enumerable
                .Range(1, ZVRacingData.ObjectivesPerLevel)
                .Select(number =>
                    RaceArt.Objective($"{name}-{number}", UiRect.Box((number - 2) * 42, 0, 40, 40), isHolder)
                ),
        ];

    /// <summary>Builds the icon in a mask that begins at the lower edge of the score.</summary>
    static SceneObject PowerupPanel(RacingUIOverlay view) =>
        new("Powerup")
        {
            UiRect.At(_topLeft, 36, -100, 100, 120),
            new SceneObject("Mask")
            {
                UiRect.Fill(),
                new Mask(),
                MenuParts
                    .Group(
                        "Holder",
                        0,
                        14,
                        Texture("Glow", 80).Bind(out view._iconGlow),
                        Texture("Icon", 56).Bind(out view._powerupIcon)
                    )
                    .Bind(out view._powerupRect),
            },
        };

    static SceneObject Texture(string name, float size) =>
        new(name)
        {
            UiRect.Box(0, 0, size, size),
            new RawImage { BlocksPointers = false },
        };

    /// <summary>Builds the emitter of the stars that fly to the score from where the car is seen.</summary>
    static SceneObject FlyingStars(Sprite star) =>
        new("Stars")
        {
            UiRect.Box(0, -10, 0, 0),
            new ParticleEmitter
            {
                Effect = new ParticleEffect
                {
                    Speed = 50,
                    Drag = 0.99f,
                    Size = 34,
                    Spin = new FloatRange(-260, 260),
                    SizeOverLifetime = [0.4f, 1, 1, 0.9f, 0.7f],
                },
                Sprites = [star],
                PlayOnEnable = false,
            },
            new HomingParticleSystem { Radius = 12 },
        };
}
