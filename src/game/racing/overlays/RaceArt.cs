using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The sprites of the race's overlays, and the parts that their templates share.</summary>
sealed class RaceArt
{
    const float CounterHeight = 35;

    readonly Atlas _atlas = new PermanentBundle("race").Load<Atlas>(RenderingPlatform.WithResolution("race"));

    /// <exception cref="KeyNotFoundException">The atlas has no such sprite.</exception>
    public static Sprite Get(string name) =>
        World.Current.Singleton<RaceArt>()._atlas.Find(name)
        ?? throw new KeyNotFoundException($"The race's atlas has no sprite \"{name}\".");

    public static SceneObject Picture(string name, string sprite, float x = 0, float y = 0, float scale = 1) =>
        MenuArt.Picture(name, Get(sprite), x, y, scale);

    /// <summary>Builds a plaque with a number in "Label", and optionally a picture "Icon" over its left end.</summary>
    public static SceneObject Counter(string name, UiRect rect, Sprite? icon = null)
    {
        var height = rect.SizeDelta.Y;
        var label = UiRect.Fill();
        var indent = icon is null ? 0 : height * 0.8f;
        (label.SizeDelta, label.AnchoredPosition) = (new(-indent - 14, 0), new(indent / 2 - 1, height * 0.03f));
        var counter = new SceneObject(name)
        {
            rect,
            new Image { Sprite = Get("plaque"), BlocksPointers = false },
            new SceneObject("Label")
            {
                label,
                new Text
                {
                    Font = "Title",
                    Size = 19 * height / CounterHeight,
                    MinSize = 12,
                    Wrap = false,
                    Color = Widgets.Ink,
                },
            },
        };
        if (icon is not null)
            counter.Add(
                new SceneObject("Icon")
                {
                    UiRect.At(new Vector2(0, 0.5f), height * 0.28f, 0, height * 1.26f, height * 1.26f),
                    new Image { Sprite = icon, BlocksPointers = false },
                }
            );
        return counter;
    }

    /// <summary>Builds an image of the selected pack's objective, or of its empty holder.</summary>
    public static SceneObject Objective(string name, UiRect rect, bool isHolder = false) =>
        new(name)
        {
            rect,
            new ObjectiveAtlasedImage
            {
                ImageName = isHolder ? "ingame_objective_holder" : "ingame_objective_emblem",
                NativeSize = false,
                BlocksPointers = false,
            },
        };
}
