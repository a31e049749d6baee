/*
 * Builds the age screen in layers: bunting at the top edge, the guide, then the table, cakes and
 * footer at the lower edge. Each cake is a button with as many flames as its age, named by that
 * number so that OnShowComplete can find it. The ages come from _ages, and _flames must have an
 * entry for each of them in the same order.
 */
using System.Numerics;

namespace Zorvane;

// A birthday table with a cake for each age.
partial class DifficultySelectView
{
    /// <summary>
    /// The distance between the centres of neighbouring cakes. Cake makes its button 4 narrower,
    /// which leaves a gap between them.
    /// </summary>
    const float CakePitch = 122;

    /// <summary>For each cake, the height of its flames and the distance between them.</summary>
    static readonly (float Height, float Pitch)[] _flames = [(94, 20), (110, 20), (128, 15), (146, 14), (166, 12.3f)];

    internal static SceneObject Template()
    {
        var canvas = Widgets.Canvas("UICanvas");
        var bunting = Picture("age-bunting").With(new Swaying { Swell = new Vector2(0, 0.04f), Seconds = 3 });
        canvas.Add(FadingPart(MenuParts.Group("Bunting", 0, 0, bunting).AnchoredAt(0.5f, 1)));
        var zivvet = MenuParts.Group("Guide", -190, 62, MenuParts.PointingZivvet("right", scale: 1));
        canvas.Add(FadingPart(zivvet));
        // The table stands on the lower edge of any window.
        canvas.Add(FadingPart(MenuParts.Group("Table", 0, 84, Picture("age-table")).AnchoredAt(0.5f, 0)));
        // Subtracting 2 puts the middle one of five cakes at the centre: x runs -244, -122, 0,
        // 122, 244. Another number of ages needs another offset.
        foreach (var (index, (age, _)) in _ages.Index())
            canvas.Add(FadingPart(Cake(age, (index - 2) * CakePitch, _flames[index]).AnchoredAt(0.5f, 0)));
        canvas.Add(FadingPart(Footer().AnchoredAt(0.5f, 0)));
        return new SceneObject { new DifficultySelectView(), canvas };
    }

    /// <summary>Builds the line for grown-ups, on a plaque that lies on the tablecloth.</summary>
    static SceneObject Footer()
    {
        var plaque = PopupTemplate.Image("Footer", UiRect.Box(0, 41, 330, 30), "title-plaque");
        var line = PopupTemplate.Message("Text", UiRect.Fill(6), Strings.ageSelect_footer);
        var text = line.Require<Text>();
        (text.Size, text.MinSize) = (14, 10);
        line.Require<UiRect>().AnchoredPosition = new(0, 2);
        plaque.Add(line);
        return plaque;
    }

    /// <summary>
    /// Gives each part its own CanvasGroup, so its alpha can change apart from the others.
    /// </summary>
    static SceneObject FadingPart(SceneObject part) => part.With(new CanvasGroup()).With(new HQScreenItem());

    static SceneObject Cake(int age, float x, (float Height, float Pitch) flames)
    {
        var rect = UiRect.Box(x, 66, CakePitch - 4, flames.Height + 40);
        // The pivot lies near the bottom, so cakes of different heights stand on about the same
        // line and grow upwards.
        rect.Pivot = new Vector2(0.5f, 0.08f);
        // Centres the flames on the cake: for age 4 with a pitch of 20 they stand at -30, -10, 10
        // and 30. Period and phase depend on the flame's number, so neighbours don't sway in step.
        var lit = Enumerable
            .Range(0, age)
            .Select(i =>
                Picture("age-flame", (i - (age - 1) / 2f) * flames.Pitch, flames.Height)
                    .With(
                        new Swaying
                        {
                            Rock = 7,
                            Swell = new Vector2(-0.06f, 0.1f),
                            Seconds = 0.7f + 0.09f * (i % 3),
                            Phase = 0.37f * (i + age),
                        }
                    )
            );
        return MenuParts.PictureButton($"{age}", rect, new LattixUGUIButton(), [Picture($"age-{age}"), .. lit]);
    }

    static SceneObject Picture(string sprite, float x = 0, float y = 0) =>
        MenuArt.Picture(sprite, MenuArt.GetSprite(sprite, "age"), x, y);
}
