using System.Numerics;

namespace Zorvane;

/// <summary>
/// Shows the way through a level: one stop for each section, and a flag at the end. The hero's emblem hops from the
/// solved section to the next, and leaves a tick behind.
/// </summary>
public sealed class SectionTrail : Component
{
    const float Width = 190;
    const float StopSize = 40;
    const float DotSpacing = 12;
    const float HopSeconds = 0.5f;
    const float HopHeight = 30;

    SceneObject? _emblem;
    SceneObject? _newTick;
    float _step;

    internal static SceneObject Template(float y) =>
        new("Trail")
        {
            UiRect.Box(0, y, 0, 0),
            new SectionTrail(),
            PopupTemplate.Image("Meadow", UiRect.Box(0, 0, 254, 72), "trail-meadow"),
        };

    /// <summary>Lays the trail out, with the emblem on the section that has just been solved.</summary>
    public void Show(int solved, int sections, string hero)
    {
        _step = Width / sections;
        for (var x = 0f; x < Width; x += DotSpacing)
            Add("trail-dot", x, -8, 7);
        for (var section = 0; section < sections; section++)
        {
            Add("trail-stop", section * _step, -6, StopSize);
            if (section <= solved)
                _newTick = Add("icon-tick", section * _step, -3, StopSize);
        }
        Add("trail-flag", Width + 6, 8, 62);
        _emblem = Add($"{hero.ToLowerInvariant()}_emblem", solved * _step, -2, 52);
        _newTick?.LocalScale = Vector3.Zero;
    }

    /// <summary>Makes the emblem hop to the next stop.</summary>
    public void Advance()
    {
        if (_emblem?.Rect is not { } rect)
            return;
        var from = rect.AnchoredPosition;
        World.Tweens.Start(
            rect,
            static _ => 0f,
            (emblem, t) => emblem.AnchoredPosition = from + new Vector2(_step * t, 4 * HopHeight * t * (1 - t)),
            1f,
            new Motion(HopSeconds, Ease.InOutSine) { Delay = 0.2f }
        );
        _newTick?.ScaleTo(1, new Motion(0.4f, Ease.OutBack) { Delay = 0.4f });
    }

    SceneObject Add(string sprite, float x, float y, float size)
    {
        var part = PopupTemplate.Image(sprite, UiRect.Box(x - Width / 2, y, size, size), sprite);
        Object.Add(part);
        return part;
    }
}
