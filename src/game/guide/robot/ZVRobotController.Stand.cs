using System.Numerics;

namespace Zorvane;

// Where he stands while he points at something: beside it, and not in front of what the player may want to see or tap.
public sealed partial class ZVRobotController
{
    /// <summary>The widest gaps over which he points. On a popup only its own controls can be meant.</summary>
    const float MaxGap = 30;
    const float MaxPopupGap = 75;

    /// <summary>The horizontal distance between the body and the point that he touches, where nothing is in the way.</summary>
    public float RadiusOffset = 55;

    /// <summary>How far the body then stays below the touched point, in the upper half of the view.</summary>
    public float HeightAboveOffset = 12;

    /// <summary>How far the body then stays above the touched point, in the lower half of the view.</summary>
    public float HeightBelowOffset = 32;

    /// <summary>
    /// Lists the screen points of places that are no controls but should stay in sight, such as gaps in a track.
    /// </summary>
    [NotAuthored]
    public Func<IEnumerable<Vector3>>? PlacesToKeepClear { get; set; }

    /// <summary>
    /// Chooses the place from which he hides the least of the target and of the controls and texts around it, at both
    /// ends of a drag. He prefers the side of the view's centre.
    /// </summary>
    Stand ChooseStand(Vector2 point)
    {
        // He celebrates at the point itself.
        if (_queueContainsCelebrate)
            return new Stand(point, point);
        _zvActionQueue.TryPeek(out var next);
        var camera = World.FindTagged("UICamera")?.Get<Camera>();
        Vector2? drag =
            next.Action == ZVRobotAction.MoveAndDrag
                ? ConvertScreenPointToWorld(next.ToPoint).AsVector2() - point
                : null;
        var area =
            camera is not null
            && next.ButtonToPointAt.OrNull() is { } control
            && BoundsOf(control, camera) is { Width: > 0 } bounds
                ? bounds
                : StandTarget.Around(point);
        var target = new StandTarget(point, area, drag);
        var usual = UsualStand(target);
        if (camera is null || next.Action is not (ZVRobotAction.Point or ZVRobotAction.MoveAndDrag))
            return usual;

        var obstacles = FindObstacles(next.ButtonToPointAt, camera);
        if (drag is { } way)
            obstacles.Add(new Obstacle(StandTarget.Around(point + way), IsControl: true));
        var maxGap =
            drag is not null ? 0
            : Services.View?.TopPopup is null ? MaxGap
            : MaxPopupGap;
        return new StandSearch(target, obstacles, Rect.FromMinMax(-HalfView, HalfView), maxGap).Improve(usual);
    }

    Stand UsualStand(StandTarget target)
    {
        var isAbove = target.Point.Y > 0;
        var towardsBody = new Vector2(target.Inwards, isAbove ? -1 : 1);
        var offset = target.Drag is null
            ? Vector2.Min(target.Area.Size * new Vector2(0.3f, 0.18f), new Vector2(60, 30))
            : StandSearch.GripOffset;
        var touch = target.Point + towardsBody * offset;
        var distance = new Vector2(RadiusOffset, isAbove ? HeightAboveOffset : HeightBelowOffset);
        return new Stand(touch + towardsBody * distance, touch);
    }

    /// <summary>
    /// Finds what he shouldn't hide: the controls, and what the player looks at. That is every text and heading and, on a
    /// popup, every picture. Behind a popup nothing matters.
    /// </summary>
    List<Obstacle> FindObstacles(SceneObject? target, Camera camera)
    {
        var popup = Services.View?.TopPopup?.Object;
        List<Obstacle> obstacles = [];
        foreach (var control in World.FindAll<IControl>())
            if (((Component)control).Object is var each && each != target && (popup is null || IsPartOf(popup, each)))
                Add(each, isControl: true);
        if (popup is null)
        {
            foreach (var text in World.FindAll<Text>())
                if (text.Value != "")
                    Add(text.Object);
            foreach (var heading in World.FindAll<HeaderText>())
                Add(heading.Object);
        }
        else
        {
            foreach (var each in popup.GetAllInChildren<UiElement>())
                if (each is Text { Value: not "" } || (each is not Text && !IsPartOf(target, each.Object)))
                    Add(each.Object);
        }
        foreach (var place in PlacesToKeepClear?.Invoke() ?? [])
            obstacles.Add(
                new Obstacle(StandTarget.Around(ConvertScreenPointToWorld(place).AsVector2()), IsControl: true)
            );
        return obstacles;

        static bool IsPartOf(SceneObject? whole, SceneObject part) =>
            whole is not null && part.IsSelfOrDescendantOf(whole);

        void Add(SceneObject part, bool isControl = false)
        {
            if (part.Get<Backdrop>() is null && BoundsOf(part, camera) is { Width: > 0, Height: > 0 } area)
                obstacles.Add(new Obstacle(area, isControl));
        }
    }

    /// <summary>Returns the area that an object's pictures fill, in this guide's space.</summary>
    Rect BoundsOf(SceneObject control, Camera camera)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var picture in control.GetAllInChildren<UiElement>())
        {
            if (picture.Object.Rect is not { } rect || picture.EffectiveColor.A < 0.1f)
                continue;
            Include(rect.Rect.Min);
            Include(rect.Rect.Max);

            void Include(Vector2 corner)
            {
                var point = camera.WorldToScreen(rect.Object.PointToWorld(new Vector3(corner, 0)));
                var place = ConvertScreenPointToWorld(point).AsVector2();
                (min, max) = (Vector2.Min(min, place), Vector2.Max(max, place));
            }
        }
        return max.X < min.X ? default : Rect.FromMinMax(min, max);
    }
}
