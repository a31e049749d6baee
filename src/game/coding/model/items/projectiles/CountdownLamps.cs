using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

/// <summary>
/// Countdown lamps on a rack of presents or a shooter that fires straight down without a pause. They show the player
/// when to be under it, or not. One lamp goes out per tick, and the present or seed reaches the hero's row when the last
/// one does.
/// </summary>
public sealed class CountdownLamps : PlayStateItem
{
    /// <summary>The most lamps that fit on the rack and are still easy to count.</summary>
    const int MaxLamps = 7;

    const int LampsPerRow = 4;

    /// <summary>Distance between lamps, in cells.</summary>
    const float Spacing = 0.28f;
    const float LampScale = 0.86f;

    public List<SceneObject> Lamps = [];

    /// <summary>The light of each lamp in <see cref="Lamps"/>.</summary>
    public List<SceneObject> Lights = [];

    /// <summary>More ticks than any run has.</summary>
    const int MaxTicks = 200;

    /// <summary>For each present or seed, the tick at which it reaches the hero's row.</summary>
    int[] _arrivals = [];

    /// <summary>Ticks for which the lamps stay dark after an arrival: one under a shooter, which goes on for ever.</summary>
    int _pause;
    int _tick;

    internal static CountdownLamps AddTo(SceneObject rack)
    {
        var lamps = new CountdownLamps();
        for (var i = 0; i < MaxLamps; i++)
        {
            var light = LevelArt.SpriteObject("light", "LampOn", order: LevelArt.ItemOrder + 3);
            light.Add(new TimeRewinder());
            lamps.Lamps.Add(LevelArt.SpriteObject("lamp", "LampOff", order: LevelArt.ItemOrder + 2));
            lamps.Lights.Add(light);
            lamps.Lamps[i].LocalScale = light.LocalScale *= LampScale;
            rack.Add(lamps.Lamps[i]);
            rack.Add(light);
        }
        return lamps;
    }

    public override void Reset()
    {
        if (_actor is null)
            return;
        var fallRows = Object.RequireInParents<GridCell>().Y - _actor.Y;
        if (Object.Get<Fireable>() is { } shooter)
        {
            var isRegular = shooter is { MoveX: 0, MoveY: 1, FireRate: > 0, PauseFiringAfterTicks: 0 };
            var period = (int)Math.Clamp(shooter.FireRate, 0, MaxTicks) + 1;
            _arrivals = [.. Enumerable.Range(0, 1 + MaxTicks / period).Select(i => fallRows + i * period)];
            Arrange(isRegular ? Math.Clamp(Math.Max(period - 1, fallRows), 0, MaxLamps) : 0);
            _pause = 1;
        }
        else
        {
            var dropper = Object.Require<ItemDropper>();
            // Subtract two ticks: the fall starts in the tick of the drop, and the hero catches the present a cell early.
            var first = Math.Max(1, dropper.TicksBeforeStarting) + fallRows - 2;
            _arrivals = [.. dropper.ItemsToDrop.Select((_, i) => first + i * (dropper.TicksBetweenDrops + 1))];
            Arrange(Math.Clamp(first, 0, MaxLamps));
        }
        // The first tick comes with the start of the run.
        _tick = -1;
        Show();
    }

    void Arrange(int count)
    {
        var upper = count <= LampsPerRow ? count : (count + 1) / 2;
        for (var i = 0; i < Lamps.Count; i++)
        {
            var (column, columns, y) = i < upper ? (i, upper, 0.5f) : (i - upper, count - upper, -0.5f);
            Lamps[i].Active = i < count;
            Lamps[i].LocalPosition = Lights[i].LocalPosition =
                Spacing * new Vector3(column - (columns - 1) / 2f, upper == count ? 0 : y, 0);
        }
    }

    public override void Tick()
    {
        _tick++;
        Show();
    }

    void Show()
    {
        var remaining = Array.Find(_arrivals, tick => tick + _pause > _tick) - Math.Max(0, _tick);
        for (var i = 0; i < Lights.Count; i++)
            Lights[i].Active = i < remaining && Lamps[i].Active;
    }
}
