/*
 * Draws several strands in place of the base ray's single line, while the timing still comes from
 * RayVFX. UpdateRay ignores the start and end it is given and works out both ends of each strand
 * itself.
 */
using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Strands that stretch from their own objects to points across the car's rear.</summary>
public sealed class StickySplatVFX : RayVFX
{
    /// <summary>At least two.</summary>
    public List<LineRenderer> Lines = [];

    BaseRacingGameVehicle _target = null!;

    public override void Play(BaseRacingGameVehicle vehicle, float fireTime, float holdTime)
    {
        // Must be set before the base starts the coroutine, because UpdateRay reads the car from
        // here.
        _target = vehicle;
        base.Play(vehicle, fireTime, holdTime);
    }

    protected override void SetupLines() => Lines.ForEach(line => line.Points = [.. new Vector3[Resolution]]);

    protected override void HideLines() => Lines.ForEach(static line => line.Object.Active = false);

    protected override void UpdateRay(Vector3 start, Vector3 end, float t)
    {
        var settings = _target.VehicleSettings;
        // With three lines the ends lie at +0.35, 0 and -0.35 of the trail's width.
        var offset = Vector3.UnitX * settings.TrailWidth * 0.35f;
        for (var i = 0; i < Lines.Count; i++)
        {
            var from = Lines[i].Object.Position;
            var to = _target.Body.PointToWorld(
                settings.TrailStart + Vector3.Lerp(offset, -offset, i / (Lines.Count - 1f))
            );
            Stretch(Lines[i], from, Vector3.Lerp(from, to, t));
        }
    }
}
