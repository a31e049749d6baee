/*
 * Builds a row of marimba bars on a canvas, each with its own pitch, colour and star emitter. A
 * MarimbaBar turns a press, or a pressed pointer sliding onto it, into one call of Sound. That
 * raises Hit, to which Build has attached the note, and then plays the stars and the shake.
 */
using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>Shows sound playback with a marimba: one clip at eight pitches, played by tapping or swiping.</summary>
static class SoundScene
{
    /// <summary>
    /// Semitones above the clip's own pitch, forming a major scale; the last bar, at 12, sounds at
    /// twice the pitch of the first.
    /// </summary>
    static readonly (string Color, int Semitones)[] _bars =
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
        var bars = new List<SceneObject>();
        for (var i = 0; i < _bars.Length; i++)
        {
            // Read outside the lambda so that each bar keeps its own value; _bars[i] inside it
            // would be read with i = 8, past the end.
            var semitones = _bars[i].Semitones;
            // Centres run from -238 to 238 in steps of 68, leaving gaps of 8 between bars. The
            // heights shrink from 250 to 138 as the pitch rises.
            bars.Add(
                new SceneObject("Bar")
                {
                    UiRect.Box(i * 68 - 238, -16, 60, 250 - i * 16),
                    new Image { Sprite = art["tile"], Color = Color.Hex(_bars[i].Color) },
                    new MarimbaBar { Hit = { () => art.PlayNote(semitones) } },
                    new SceneObject("Stars", at: new Vector3(0, 60, 0))
                    {
                        new ParticleEmitter
                        {
                            Effect = ParticlePresets.StarBurst with { Bursts = [new Burst(0, 4)] },
                            Sprites = [art["star"]],
                            PlayOnEnable = false,
                            SortingOrder = 1,
                        },
                    },
                }
            );
        }
        yield return ShowcaseScenes.Stage("#B0EAFF", [.. bars]);
    }
}

/// <summary>A marimba bar that sounds and shakes when it is pressed or a pressed pointer moves onto it.</summary>
sealed class MarimbaBar : Component, IPointerDown, IPointerHover
{
    public Signal Hit { get; } = new();

    public void OnPointerDown(UiPointer pointer) => Sound();

    public void OnPointerEnter(UiPointer pointer)
    {
        // A pointer that merely hovers makes no sound. In the frame of the press itself
        // OnPointerDown already plays the note, so WasPressed is excluded to avoid playing it
        // twice.
        if (World.Input.Pointer(pointer.Id) is { IsDown: true, WasPressed: false })
            Sound();
    }

    public void OnPointerExit(UiPointer pointer) { }

    void Sound()
    {
        Hit.Raise();
        Object.Require<ParticleEmitter>("Stars").Play();
        // Finishes a shake that is still running before the next begins; otherwise a quick second
        // hit would start from a squeezed scale and leave the bar misshapen.
        World.Tweens.Stop(Object, complete: true);
        // An even number of passes brings the bar back to the scale it started from.
        Object.ScaleTo(new Vector3(0.94f, 1.03f, 1), new Motion(0.05f) { Loops = 4, PingPong = true });
    }
}
