using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

/// <summary>
/// Countdown lamps on a rack of presents, which show the player when to be under it. One lamp goes out per tick, and
/// the present can be caught when the last one does.
/// </summary>
public sealed class BeatLamps : PlayStateItem
{
    /// <summary>The most lamps that fit on the rack and are still easy to count.</summary>
    const int Most = 7;

    // Maximum width of the row and distance between lamps, in cells.
    const float Width = 0.92f;
    const float Distance = 0.17f;

    public List<SceneObject> Lamps = [];

    /// <summary>The light of each lamp in <see cref="Lamps"/>.</summary>
    public List<SceneObject> Lights = [];

    /// <summary>For each present, the tick at which it can be caught.</summary>
    int[] _catches = [];
    int _beat;

    internal static BeatLamps On(SceneObject rack)
    {
        var lamps = new BeatLamps();
        for (var i = 0; i < Most; i++)
        {
            var light = LevelArt.Picture("light", "LampOn", order: LevelArt.Things + 3);
            light.Add(new TimeRewinder());
            lamps.Lamps.Add(LevelArt.Picture("lamp", "LampOff", order: LevelArt.Things + 2));
            lamps.Lights.Add(light);
            rack.Add(lamps.Lamps[i]);
            rack.Add(light);
        }
        return lamps;
    }

    public override void Reset()
    {
        if (_actor is null)
            return;
        var dropper = Object.Get<ItemDropper>()!;
        var fall = Object.GetAbove<GridCell>()!.Y - _actor.Y;
        // Subtract two ticks: the fall starts in the tick of the drop, and the hero catches the present a cell early.
        var first = Math.Max(1, dropper.TicksBeforeStarting) + fall - 2;
        _catches = [.. dropper.ItemsToDrop.Select((_, i) => first + i * (dropper.TicksBetweenDrops + 1))];
        Arrange(Math.Clamp(first, 0, Most));
        // The first tick comes with the start of the run.
        _beat = -1;
        Show();
    }

    void Arrange(int count)
    {
        var distance = MathF.Min(Distance, Width / Math.Max(1, count));
        for (var i = 0; i < Lamps.Count; i++)
        {
            Lamps[i].Active = i < count;
            Lamps[i].LocalPosition = Lights[i].LocalPosition = new Vector3((i - (count - 1) / 2f) * distance, 0, 0);
        }
    }

    public override void Tick()
    {
        _beat++;
        Show();
    }

    void Show()
    {
        var left = Array.Find(_catches, beat => beat > _beat) - Math.Max(0, _beat);
        for (var i = 0; i < Lights.Count; i++)
            Lights[i].Active = i < left && Lamps[i].Active;
    }
}
