using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// Lamps on a rack of presents, so that nobody has to guess when to stand below it: one goes out with each beat, and with
/// the last one the present is there.
/// </summary>
public sealed class BeatLamps : PlayStateItem
{
    /// <summary>What they are fixed to, from one end to the other in cells.</summary>
    const float Width = 0.92f;
    const float Distance = 0.17f;

    readonly List<SceneObject> _lights = [];

    /// <summary>The beats after which presents can be caught.</summary>
    int[] _catches = [];
    int _beat;

    public SceneObject? Rack;

    /// <summary>Those that are lit.</summary>
    public int Left { get; private set; }

    public override void Reset()
    {
        if (_actor is null)
            return;
        var dropper = Object.Get<ItemDropper>()!;
        var fall = Object.GetAbove<GridCell>()!.Y - _actor.Y;
        // The beat of the drop is the first one of its fall, and the hero reaches up for the present.
        var first = Math.Max(1, dropper.TicksBeforeStarting) + fall - 2;
        _catches = [.. dropper.ItemsToDrop.Select((_, i) => first + i * (dropper.TicksBetweenDrops + 1))];
        // The first tick comes with the start of the run.
        _beat = -1;
        if (_lights.Count == 0)
            AddLamps(first);
        Show();
    }

    void AddLamps(int count)
    {
        var distance = MathF.Min(Distance, Width / count);
        for (var i = 0; i < count; i++)
        {
            var at = new Vector3((i - (count - 1) / 2f) * distance, 0, 0);
            Rack!.Add(LevelArt.Picture("lamp", "LampOff", at, LevelArt.Things + 2));
            _lights.Add(LevelArt.Picture("light", "LampOn", at, LevelArt.Things + 3));
            Rack.Add(_lights[i]);
        }
    }

    public override void Tick()
    {
        _beat++;
        Show();
    }

    void Show()
    {
        Left = Math.Max(0, Array.Find(_catches, beat => beat > _beat) - Math.Max(0, _beat));
        for (var i = 0; i < _lights.Count; i++)
            _lights[i].Active = i < Left;
    }
}
