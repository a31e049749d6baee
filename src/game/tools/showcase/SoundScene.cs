using System.Numerics;
using Engine;

namespace Zorvane.Showcase;

/// <summary>A marimba: one sound at eight pitches, played with the mouse.</summary>
static class SoundScene
{
    static readonly (string Color, int HalfTones)[] _bars =
    [
        ("#FF5D5D", 0),
        ("#FF8A3D", 2),
        ("#FFC93C", 4),
        ("#5CCB5F", 5),
        ("#16B8A6", 7),
        ("#4CC3FF", 9),
        ("#7B4FE0", 11),
        ("#C6397B", 12),
    ];

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var note = art.Sound("marimba");
        var bars = new List<SceneObject>();
        for (var i = 0; i < _bars.Length; i++)
        {
            var picture = new Image { Sprite = art["tile"], Color = Color.Hex(_bars[i].Color) };
            var bar = new SceneObject("Bar")
            {
                UiRect.Box(i * 68 - 238, -16, 60, 250 - i * 16),
                picture,
                new MarimbaBar { Note = note, Pitch = MathF.Pow(2, _bars[i].HalfTones / 12f) },
            };
            bars.Add(bar);
        }
        yield return ShowcaseScenes.Stage("#B0EAFF", [.. bars]);
    }
}

/// <summary>Sounds and shakes when it is hit.</summary>
sealed class MarimbaBar : Component, IPointerDown
{
    Voice? _voice;

    public SoundClip? Note { get; set; }

    public float Pitch { get; set; } = 1;

    public void OnPointerDown(UiPointer pointer)
    {
        _voice ??= World.Sound.AddVoice();
        _voice.Stop();
        _voice.Clip = Note;
        _voice.Pitch = Pitch;
        _voice.Play();
        World.Tweens.Stop(Object, complete: true);
        Object.ScaleTo(new Vector3(0.94f, 1.03f, 1), new Motion(0.05f) { Times = 4, BackAndForth = true });
    }

    protected override void OnDestroyed() => _voice?.Destroy();
}
