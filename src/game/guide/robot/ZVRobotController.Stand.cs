using System.Numerics;

namespace Zorvane;

// Where he stands while he points at something: beside it, and not in front of what the player may want to see or tap.
public sealed partial class ZVRobotController
{
    /// <summary>How far his fingertip gets from his shoulder.</summary>
    const float ArmLength = 50;

    /// <summary>The cost of the far side of a target, against that of hiding one control.</summary>
    const float WrongSideCost = 0.5f;
    const float LeavingViewCost = 4;
    const float HiddenTargetCost = 3;
    const float SproutCost = 3;
    const float MisleadingCost = 1;

    /// <summary>Pictures of this width are panels or backdrops, on which he may stand.</summary>
    const float PanelWidth = 287;

    /// <summary>The body without its arms, from its position.</summary>
    static readonly Rect _bodyArea = Rect.FromMinMax(new Vector2(-34, -38), new Vector2(34, 58));

    /// <summary>The tips of the sprout on his cap, from his position.</summary>
    static readonly Vector2[] _sproutTips = [new(-14, 66), new(4, 75), new(16, 68)];
    static readonly Vector2 _sproutMargin = new(5, 5);

    /// <summary>The shoulder of the arm on the right of the screen.</summary>
    static readonly Vector2 _shoulder = new(15.5f, -10.5f);

    /// <summary>Half the size of a hand.</summary>
    static readonly Vector2 _handSize = new(10, 10);

    /// <summary>How far he may leave the view: his stalk and his rotor aren't missed.</summary>
    static readonly Vector2 _harmlessMargin = new(0, 30);

    /// <summary>The half size of a target that is only a point.</summary>
    static readonly Vector2 _pointSize = new(22, 22);

    /// <summary>The gaps over which he points. On a popup only its own controls can be meant, so he may keep away.</summary>
    static readonly float[] _gaps = [0, 15, 30];
    static readonly float[] _popupGaps = [0, 15, 30, 45, 60, 75];
    static readonly float[] _armAngles = [0, 15, -15, 30, -30, 45, -45, 60, -60, 72, -72];

    /// <summary>Fractions of the way from a target's centre to its edge. He prefers to touch the first.</summary>
    static readonly float[] _touchFractions = [0.4f, 0.6f, 0.8f, 0.1f, -0.2f, 0.95f];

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

    /// <summary>A place for his body, and the point that he reaches for from there.</summary>
    readonly record struct Stand(Vector2 Body, Vector2 Touch);

    /// <summary>
    /// Chooses the place from which he hides the least of the target and of the controls and texts around it, at both
    /// ends of a drag. He stands on the side of the view's centre.
    /// </summary>
    Stand ChooseStand(Vector2 target)
    {
        // He celebrates at the point itself.
        if (_queueContainsCelebrate)
            return new Stand(target, target);
        _zvActionQueue.TryPeek(out var next);
        var isDrag = next.Action == ZVRobotAction.MoveAndDrag;
        var way = isDrag ? ConvertScreenPointToWorld(next.ToPoint).AsVector2() - target : default;
        var side = target.X > 0 ? -1 : 1;
        var bounds =
            next.ButtonToPointAt.OrNull() is { } control && BoundsOf(control) is { Width: > 0 } area
                ? area
                : Around(target);
        var usual = UsualStand(target, side, bounds, isDrag);
        if (next.Action is not (ZVRobotAction.Point or ZVRobotAction.MoveAndDrag))
            return usual;

        var (controls, sights) = FindObstacles(next.ButtonToPointAt);
        if (isDrag)
            controls.Add(Around(target + way));
        var (best, lowest) = (usual, CostOf(usual));
        foreach (var (index, stand) in OtherStands(target, side, bounds, isDrag).Index())
        {
            // Of equally good places the earlier one wins.
            var handicap = 0.02f + index * 0.0001f;
            if (handicap >= lowest)
                break;
            var cost = CostOf(stand) + handicap;
            if (cost < lowest)
                (best, lowest) = (stand, cost);
        }
        return best;

        float CostOf(Stand stand)
        {
            var cost = CostAt(stand.Body);
            if (MathF.Sign(stand.Body.X - target.X) != side)
                cost += WrongSideCost;
            if (isDrag)
                return cost + CostAt(stand.Body + way);
            var hand = HandOf(stand);
            foreach (var sight in sights)
                cost += Hidden(sight, hand);
            // The player takes what is nearest to the fingertip for his target.
            var distance = DistanceTo(bounds, hand.Center);
            if (controls.Exists(each => DistanceTo(each, hand.Center) < distance))
                cost += MisleadingCost;
            foreach (var tip in _sproutTips)
            foreach (var obstacle in controls.Concat(sights).Append(bounds))
                cost += SproutCost * Depth(obstacle, stand.Body + tip);
            return cost;
        }

        float CostAt(Vector2 body)
        {
            var covered = Rect.FromMinMax(body + _bodyArea.Min, body + _bodyArea.Max);
            var view = HalfView + _harmlessMargin;
            var inView = covered.Intersect(Rect.FromMinMax(-view, view));
            var cost = LeavingViewCost * (1 - AreaOf(inView) / AreaOf(covered));
            cost += isDrag ? 0 : HiddenTargetCost * Hidden(bounds, covered);
            foreach (var obstacle in controls)
                cost += Hidden(obstacle, covered);
            foreach (var sight in sights)
                cost += Hidden(sight, covered);
            return cost;
        }
    }

    /// <summary>Returns the area of the hand that he stretches towards the touched point.</summary>
    static Rect HandOf(Stand stand)
    {
        var shoulder = stand.Body + _shoulder * new Vector2(MathF.Sign(stand.Touch.X - stand.Body.X), 1);
        var way = stand.Touch - shoulder;
        var fingertip = shoulder + way * MathF.Min(1, ArmLength / MathF.Max(1, way.Length()));
        return Rect.FromMinMax(fingertip - _handSize, fingertip + _handSize);
    }

    Stand UsualStand(Vector2 target, int side, Rect bounds, bool isDrag)
    {
        var towardsBody = new Vector2(side, target.Y > 0 ? -1 : 1);
        var reach = isDrag ? _gripOffset : Vector2.Min(bounds.Size * new Vector2(0.3f, 0.18f), new Vector2(60, 30));
        var touch = target + towardsBody * reach;
        return new Stand(
            touch + towardsBody * new Vector2(RadiusOffset, target.Y > 0 ? HeightAboveOffset : HeightBelowOffset),
            touch
        );
    }

    /// <summary>
    /// Lists the places from which he can touch the target with an outstretched arm, and then those from which he points
    /// at it over a gap.
    /// </summary>
    static IEnumerable<Stand> OtherStands(Vector2 target, int side, Rect bounds, bool isDrag)
    {
        foreach (
            var gap in isDrag ? _gaps[..1]
            : Services.View?.TopPopup is null ? _gaps
            : _popupGaps
        )
        foreach (var angle in _armAngles)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
            var arm = (ArmLength + gap) * new Vector2(cos, sin) + _shoulder;
            if (isDrag)
            {
                foreach (var dragSide in (int[])[side, -side])
                    yield return From(target + _gripOffset * new Vector2(dragSide, -MathF.Sign(sin)), dragSide);
                continue;
            }
            // With a raised arm he touches the lower part, and with a lowered one the upper part.
            foreach (var x in _touchFractions)
            foreach (var y in _touchFractions)
                yield return From(bounds.Center + bounds.Size / 2 * new Vector2(side * x, sin > 0 ? -y : y), side);

            Stand From(Vector2 touch, int bodySide) => new(touch + arm * new Vector2(bodySide, -1), touch);
        }
    }

    /// <summary>
    /// Finds what he shouldn't hide: the controls, and what the player looks at. That is every text and, on a popup, every
    /// picture. Behind a popup nothing matters.
    /// </summary>
    (List<Rect> Controls, List<Rect> Sights) FindObstacles(SceneObject? target)
    {
        var popup = Services.View?.TopPopup?.Object;
        List<Rect> controls = [];
        List<Rect> sights = [];
        foreach (var control in World.FindAll<IControl>())
            if (((Component)control).Object is var each && each != target && (popup is null || IsPartOf(popup, each)))
                Add(controls, each);
        foreach (var each in popup?.GetAllInChildren<UiElement>() ?? [.. World.FindAll<Text>()])
            if (each is Text { Value: not "" } || (each is not Text && !IsPartOf(target, each.Object)))
                Add(sights, each.Object);
        foreach (var place in PlacesToKeepClear?.Invoke() ?? [])
            controls.Add(Around(ConvertScreenPointToWorld(place).AsVector2()));
        return (controls, sights);

        static bool IsPartOf(SceneObject? whole, SceneObject part) =>
            whole is not null && part.IsSelfOrDescendantOf(whole);

        // Panels and backdrops lie behind everything else.
        void Add(List<Rect> areas, SceneObject part)
        {
            var area = BoundsOf(part);
            if (AreaOf(area) > 0 && (part.Get<Text>() is not null || area.Width < PanelWidth))
                areas.Add(area);
        }
    }

    /// <summary>Returns the area that an object's pictures fill, in this guide's space.</summary>
    Rect BoundsOf(SceneObject control)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        var camera = World.FindTagged("UICamera")?.Get<Camera>();
        foreach (var picture in control.GetAllInChildren<UiElement>())
        {
            if (camera is null || picture.Object.Rect is not { } rect || picture.EffectiveColor.A < 0.1f)
                continue;
            foreach (var corner in (Vector2[])[rect.Rect.Min, rect.Rect.Max])
            {
                var point = ConvertScreenPointToWorld(
                        camera.WorldToScreen(rect.Object.PointToWorld(new Vector3(corner, 0)))
                    )
                    .AsVector2();
                (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
            }
        }
        return max.X < min.X ? default : Rect.FromMinMax(min, max);
    }

    /// <summary>Returns how much of an area another one hides, as a fraction of the smaller one.</summary>
    static float Hidden(Rect area, Rect cover) =>
        AreaOf(area.Intersect(cover)) / MathF.Max(1, MathF.Min(AreaOf(area), AreaOf(cover)));

    /// <summary>
    /// Returns how deep a point is in an area with a margin: 1 at its centre, 0 outside. Square areas are taken as round
    /// buttons.
    /// </summary>
    static float Depth(Rect area, Vector2 point)
    {
        var distance = Vector2.Abs(point - area.Center) / (area.Size / 2 + _sproutMargin);
        var isRound = MathF.Abs(area.Width / area.Height - 1) < 0.15f;
        return MathF.Max(0, 1 - (isRound ? distance.Length() : MathF.Max(distance.X, distance.Y)));
    }

    static float DistanceTo(Rect area, Vector2 point) =>
        Vector2.Distance(point, Vector2.Clamp(point, area.Min, area.Max));

    static Rect Around(Vector2 point) => Rect.FromMinMax(point - _pointSize, point + _pointSize);

    static float AreaOf(Rect area) => area.Width * area.Height;
}
