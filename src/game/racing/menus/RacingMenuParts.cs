using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Builds parts that the racing menus share, from the atlas "racing" of the bundle "menus".</summary>
static class RacingMenuParts
{
    public static SceneObject Picture(string name, string sprite, float x = 0, float y = 0, float scale = 1) =>
        MenuArt.Picture(name, MenuArt.GetSprite(sprite, "racing"), x, y, scale);

    /// <summary>Completes the right half of a picture that is too wide for an atlas with its mirror image.</summary>
    public static SceneObject Mirrored(SceneObject half)
    {
        var whole = MenuParts.Group(half.Name, 0, 0, half);
        half.Copy(whole).LocalScale = new Vector3(-1, 1, 1);
        return whole;
    }

    /// <summary>Builds a waving chequered flag that leans to the left (side -1) or the right (side 1).</summary>
    public static SceneObject Flag(int side, float x, float y)
    {
        var flag = Picture("Cloth", "chequered-flag", scale: 0.85f);
        flag.LocalAngleZ = -10;
        flag.Add(new Swaying { Rock = 4, Phase = side * 0.2f });
        var foot = MenuParts.Group("Flag", side * x, y, flag);
        foot.LocalScale = new Vector3(side, 1, 1);
        return foot;
    }

    /// <summary>Builds the plate with a star and the text "Score".</summary>
    public static SceneObject ScoreBox(float x, float y) =>
        MenuParts.Group(
            "ScoreBox",
            x,
            y,
            Picture("Plate", "score-plate"),
            MenuArt.Picture("Star", Widgets.GetSprite("star"), -30, 2, scale: 0.48f),
            new SceneObject("Score")
            {
                UiRect.Box(11, 1, 50, 26),
                new Text
                {
                    Font = Widgets.Style.Font,
                    Size = 20,
                    MinSize = 12,
                    Color = Widgets.Ink,
                    Outline = 0.03f,
                    OutlineColor = Widgets.Ink,
                },
            }
        );
}
