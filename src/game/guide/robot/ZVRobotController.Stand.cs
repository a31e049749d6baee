using System.Numerics;

namespace Zorvane;

// Where he stands while he points at something: beside it, and not in front of what the player may want to see or tap.
public sealed partial class ZVRobotController
{
    /// <summary>How far his fingertip gets from his shoulder.</summary>
    const float ArmLength = 50;

    /// <summary>The widest gaps over which he points. On a popup only its own controls can be meant.</summary>
    const float MaxGap = 30;
    const float MaxPopupGap = 75;
    const float GapStep = 15;

    // What speaks against a place. Hiding one control costs 1.
    const float UnusualCost = 0.02f;
    const float GapCost = 0.0025f;
    const float OffCentreCost = 0.05f;
    const float WrongSideCost = 0.5f;
    const float OtherSideCost = 0.05f;
    const float HeadLeavingViewCost = 4;
    const float LeavingViewCost = 0.3f;
    const float HiddenTargetCost = 5;
    const float SproutCost = 3;
    const float MisleadingCost = 1;

    /// <summary>The body without its arms and its sprout, from its position.</summary>
    static readonly Rect _bodyArea = Rect.FromMinMax(new Vector2(-34, -38), new Vector2(34, 58));

    /// <summary>All of him but his arms.</summary>
    static readonly Rect _figureArea = Rect.FromMinMax(new Vector2(-34, -38), new Vector2(34, 78));

    /// <summary>What of him has to stay in the view, even where a popup leaves no other room than the lower edge.</summary>
    static readonly Rect _headArea = Rect.FromMinMax(new Vector2(-34, -8), new Vector2(34, 78));

    /// <summary>The tips of the sprout on his cap, from his position.</summary>
    static readonly Vector2[] _sproutTips = [new(-14, 66), new(4, 75), new(16, 68)];
    static readonly Rect _sproutArea = Rect.FromMinMax(new Vector2(-14, 66), new Vector2(16, 75));
    static readonly Vector2 _sproutMargin = new(5, 5);

    /// <summary>The shoulder of the arm on the right of the screen.</summary>
    static readonly Vector2 _shoulder = new(15.5f, -10.5f);

    /// <summary>Half the size of a hand.</summary>
    static readonly Vector2 _handSize = new(10, 10);

    /// <summary>The half size of a target that is only a point.</summary>
    static readonly Vector2 _pointSize = new(22, 22);

    // The arm's angles and the touched points with which the search begins.
    static readonly float[] _armAngles = [0, 36, -36, 72, -72, 180, 144, 216, 108, 252];
    static readonly Vector2[] _touchedPoints =
    [
        new(0.4f, 0.4f),
        new(0.9f, 0.4f),
        new(0.4f, 0.9f),
        new(0.9f, 0.9f),
        new(-0.2f, 0.8f),
    ];

    /// <summary>The widest steps with which it goes on. Their parts are those of a reach.</summary>
    static readonly Vector4[] _steps = [new(15, 0, 0, 0), new(0, 15, 0, 0), new(0, 0, 0.25f, 0), new(0, 0, 0, 0.25f)];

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

    /// <summary>Something that he shouldn't hide: a control, or what the player looks at.</summary>
    readonly record struct Obstacle(Rect Area, bool IsControl);

    /// <summary>
    /// Chooses the place from which he hides the least of the target and of the controls and texts around it, at both
    /// ends of a drag. He prefers the side of the view's centre.
    /// </summary>
    Stand ChooseStand(Vector2 target)
    {
        // He celebrates at the point itself.
        if (_queueContainsCelebrate)
            return new Stand(target, target);
        _zvActionQueue.TryPeek(out var next);
        var camera = World.FindTagged("UICamera")?.Get<Camera>();
        var isDrag = next.Action == ZVRobotAction.MoveAndDrag;
        var way = isDrag ? ConvertScreenPointToWorld(next.ToPoint).AsVector2() - target : default;
        // At a target in the middle he always comes from the same side, however it sways.
        var isCentral = MathF.Abs(target.X) < _pointSize.X;
        var inwards = target.X > 0 && !isCentral ? -1 : 1;
        var bounds =
            camera is not null
            && next.ButtonToPointAt.OrNull() is { } control
            && BoundsOf(control, camera) is { Width: > 0 } area
                ? area
                : Around(target);
        var usual = UsualStand(target, inwards, bounds, isDrag);
        if (camera is null || next.Action is not (ZVRobotAction.Point or ZVRobotAction.MoveAndDrag))
            return usual;

        var obstacles = FindObstacles(next.ButtonToPointAt, camera);
        if (isDrag)
            obstacles.Add(new Obstacle(Around(target + way), IsControl: true));
        var view = Rect.FromMinMax(-HalfView, HalfView);
        var maxGap =
            isDrag ? 0
            : Services.View?.TopPopup is null ? MaxGap
            : MaxPopupGap;

        // A reach is the arm's angle, the gap, and the touched point in fractions of the way from the target's centre to
        // its edge. The search tries some from all around the target, and then takes ever smaller steps from the best one.
        var usualCost = CostOf(usual, float.MaxValue);
        var (best, lowest) = (Vector4.Zero, usualCost);
        for (var gap = 0f; gap <= maxGap; gap += GapStep)
            foreach (var angle in _armAngles)
            foreach (var point in _touchedPoints)
                Try(new Vector4(angle, gap, point.X, point.Y));
        for (var scale = 1f; scale > 0.2f; scale /= 2)
            foreach (var step in _steps)
            {
                Try(best + scale * step);
                Try(best - scale * step);
            }
        return lowest < usualCost ? StandAt(best) : usual;

        void Try(Vector4 reach)
        {
            // An arm straight up or down would cover his face or his body.
            if (reach.X is > 72 and < 108)
                return;
            reach = Vector4.Clamp(reach, new Vector4(-72, 0, -0.2f, -0.2f), new Vector4(252, maxGap, 0.95f, 0.95f));
            var offCentre = new Vector2(reach.Z, reach.W).LengthSquared();
            var handicap = UnusualCost + reach.Y * GapCost + offCentre * OffCentreCost;
            if (handicap >= lowest)
                return;
            var cost = handicap + CostOf(StandAt(reach), lowest - handicap);
            if (cost < lowest)
                (best, lowest) = (reach, cost);
        }

        Stand StandAt(Vector4 reach)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(reach.X));
            var side = cos > 0 ? inwards : -inwards;
            // With a raised arm he touches the lower part, and with a lowered one the upper part.
            var touch = isDrag
                ? target + _gripOffset * new Vector2(side, -MathF.Sign(sin))
                : bounds.Center + bounds.Size / 2 * new Vector2(side * reach.Z, sin > 0 ? -reach.W : reach.W);
            var arm = (ArmLength + reach.Y) * new Vector2(MathF.Abs(cos), sin) + _shoulder;
            return new Stand(touch + arm * new Vector2(side, -1), touch);
        }

        // Stops counting at the limit.
        float CostOf(Stand stand, float limit)
        {
            var (body, dropBody) = (From(stand.Body, _bodyArea), From(stand.Body + way, _bodyArea));
            var hand = HandOf(stand);
            var (distance, isMisleading) = (DistanceTo(bounds, hand.Center), false);
            var cost = CostOfLeaving(stand.Body);
            if (MathF.Sign(stand.Body.X - target.X) != inwards)
                cost += isCentral ? OtherSideCost : WrongSideCost;
            cost += isDrag
                ? CostOfLeaving(stand.Body + way)
                : HiddenTargetCost * Hidden(bounds, body) + SproutCost * DepthOfSprout(bounds, stand.Body);
            foreach (var (area, isControl) in obstacles)
            {
                if (cost >= limit)
                    break;
                cost += Hidden(area, body);
                if (isDrag)
                {
                    cost += Hidden(area, dropBody);
                    continue;
                }
                cost += SproutCost * DepthOfSprout(area, stand.Body);
                // The player takes what is nearest to the fingertip for his target.
                if (isControl)
                    isMisleading |= DistanceTo(area, hand.Center) < distance;
                else
                    cost += Hidden(area, hand);
            }
            return isMisleading ? cost + MisleadingCost : cost;
        }

        float CostOfLeaving(Vector2 body)
        {
            return HeadLeavingViewCost * OutOfView(_headArea) + LeavingViewCost * OutOfView(_figureArea);

            float OutOfView(Rect part) => 1 - AreaOf(From(body, part).Intersect(view)) / AreaOf(part);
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
            obstacles.Add(new Obstacle(Around(ConvertScreenPointToWorld(place).AsVector2()), IsControl: true));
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

    /// <summary>Returns how much of an area another one hides, as a fraction of the smaller one.</summary>
    static float Hidden(Rect area, Rect cover) =>
        AreaOf(area.Intersect(cover)) / MathF.Max(1, MathF.Min(AreaOf(area), AreaOf(cover)));

    /// <summary>Returns how deep the sprout's tips are in an area with a margin, all together.</summary>
    static float DepthOfSprout(Rect area, Vector2 body)
    {
        // Most areas are far away.
        if (DistanceTo(area, body + _sproutArea.Center) > 25)
            return 0;
        var depth = 0f;
        foreach (var tip in _sproutTips)
            depth += Depth(area, body + tip);
        return depth;
    }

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

    /// <summary>Returns an area that is given from his position.</summary>
    static Rect From(Vector2 body, Rect area) => area with { X = area.X + body.X, Y = area.Y + body.Y };

    static float AreaOf(Rect area) => area.Width * area.Height;
}
