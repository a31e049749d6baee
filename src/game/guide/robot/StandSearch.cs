using System.Numerics;

namespace Zorvane;

/// <summary>A place for the guide's body, and the point that he reaches for from there.</summary>
readonly record struct Stand(Vector2 Body, Vector2 Touch);

/// <summary>What the guide points at or drags.</summary>
/// <param name="Drag">The way from the point to where a drag ends; null if he only points.</param>
readonly record struct StandTarget(Vector2 Point, Rect Area, Vector2? Drag)
{
    /// <summary>Half the size of a target that is only a point.</summary>
    static readonly Vector2 _pointSize = new(22, 22);

    public bool IsCentral => MathF.Abs(Point.X) < _pointSize.X;

    /// <summary>
    /// The side on which he prefers to stand, that of the view's centre: 1 is right, and -1 is left. At a target in the
    /// middle it is always the same, however the target sways.
    /// </summary>
    public int Inwards => Point.X > 0 && !IsCentral ? -1 : 1;

    /// <summary>Returns the area of a target that is only a point.</summary>
    public static Rect Around(Vector2 point) => Rect.FromMinMax(point - _pointSize, point + _pointSize);
}

/// <summary>Something that the guide shouldn't hide: a control, or what the player looks at.</summary>
readonly record struct Obstacle(Rect Area, bool IsControl);

/// <summary>
/// Searches for the place from which the guide hides the least of his target and of the obstacles around it, at both
/// ends of a drag.
/// </summary>
/// <param name="maxGap">The widest gap over which he points.</param>
sealed class StandSearch(StandTarget target, List<Obstacle> obstacles, Rect view, float maxGap)
{
    /// <summary>Where he grips a tile, from its centre towards his body.</summary>
    public static readonly Vector2 GripOffset = new(14, 14);

    /// <summary>How far his fingertip gets from his shoulder.</summary>
    const float ArmLength = 50;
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

    /// <summary>The widest steps with which it goes on.</summary>
    static readonly Reach[] _steps =
    [
        new() { Angle = 15 },
        new() { Gap = 15 },
        new() { Touch = new Vector2(0.25f, 0) },
        new() { Touch = new Vector2(0, 0.25f) },
    ];

    Reach _best;
    float _lowestCost;

    /// <summary>Returns the best place, or the usual one if none is better.</summary>
    public Stand Improve(Stand usual)
    {
        var usualCost = CostOf(usual, float.MaxValue);
        (_best, _lowestCost) = (default, usualCost);
        // Tries some reaches from all around the target, and then takes ever smaller steps from the best one.
        for (var gap = 0f; gap <= maxGap; gap += GapStep)
            foreach (var angle in _armAngles)
            foreach (var touch in _touchedPoints)
                Try(new Reach(angle, gap, touch));
        for (var scale = 1f; scale > 0.2f; scale /= 2)
            foreach (var step in _steps)
            {
                Try(_best + scale * step);
                Try(_best + -scale * step);
            }
        return _lowestCost < usualCost ? StandAt(_best) : usual;
    }

    void Try(Reach reach)
    {
        // An arm straight up or down would cover his face or his body.
        if (reach.Angle is > 72 and < 108)
            return;
        reach = new Reach(
            Math.Clamp(reach.Angle, -72, 252),
            Math.Clamp(reach.Gap, 0, maxGap),
            Vector2.Clamp(reach.Touch, new Vector2(-0.2f), new Vector2(0.95f))
        );
        var handicap = UnusualCost + reach.Gap * GapCost + reach.Touch.LengthSquared() * OffCentreCost;
        if (handicap >= _lowestCost)
            return;
        var cost = handicap + CostOf(StandAt(reach), _lowestCost - handicap);
        if (cost < _lowestCost)
            (_best, _lowestCost) = (reach, cost);
    }

    Stand StandAt(Reach reach)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(reach.Angle));
        var side = cos > 0 ? target.Inwards : -target.Inwards;
        // With a raised arm he touches the lower part, and with a lowered one the upper part.
        var touch = target.Drag is null
            ? target.Area.Center + target.Area.Size / 2 * reach.Touch * new Vector2(side, sin > 0 ? -1 : 1)
            : target.Point + GripOffset * new Vector2(side, -MathF.Sign(sin));
        var arm = (ArmLength + reach.Gap) * new Vector2(MathF.Abs(cos), sin) + _shoulder;
        return new Stand(touch + arm * new Vector2(side, -1), touch);
    }

    /// <summary>Adds up what speaks against a place. Stops at the limit.</summary>
    float CostOf(Stand stand, float limit)
    {
        var cost = CostOfLeavingView(stand.Body);
        if (MathF.Sign(stand.Body.X - target.Point.X) != target.Inwards)
            cost += target.IsCentral ? OtherSideCost : WrongSideCost;
        return target.Drag is { } way
            ? AddDragCosts(cost, stand.Body, way, limit)
            : AddPointingCosts(cost, stand, limit);
    }

    float AddDragCosts(float cost, Vector2 body, Vector2 way, float limit)
    {
        cost += CostOfLeavingView(body + way);
        var (start, end) = (From(body, _bodyArea), From(body + way, _bodyArea));
        foreach (var (area, _) in obstacles)
        {
            if (cost >= limit)
                break;
            cost += Hidden(area, start);
            cost += Hidden(area, end);
        }
        return cost;
    }

    float AddPointingCosts(float cost, Stand stand, float limit)
    {
        var (body, hand) = (From(stand.Body, _bodyArea), HandOf(stand));
        var (distance, isMisleading) = (DistanceTo(target.Area, hand.Center), false);
        cost += HiddenTargetCost * Hidden(target.Area, body) + SproutCost * DepthOfSprout(target.Area, stand.Body);
        foreach (var (area, isControl) in obstacles)
        {
            if (cost >= limit)
                break;
            cost += Hidden(area, body);
            cost += SproutCost * DepthOfSprout(area, stand.Body);
            // The player takes what is nearest to the fingertip for his target.
            if (isControl)
                isMisleading |= DistanceTo(area, hand.Center) < distance;
            else
                cost += Hidden(area, hand);
        }
        return isMisleading ? cost + MisleadingCost : cost;
    }

    float CostOfLeavingView(Vector2 body)
    {
        return HeadLeavingViewCost * OutOfView(_headArea) + LeavingViewCost * OutOfView(_figureArea);

        float OutOfView(Rect part) => 1 - AreaOf(From(body, part).Intersect(view)) / AreaOf(part);
    }

    /// <summary>Returns the area of the hand that he stretches towards the touched point.</summary>
    static Rect HandOf(Stand stand)
    {
        var shoulder = stand.Body + _shoulder * new Vector2(MathF.Sign(stand.Touch.X - stand.Body.X), 1);
        var way = stand.Touch - shoulder;
        var fingertip = shoulder + way * MathF.Min(1, ArmLength / MathF.Max(1, way.Length()));
        return Rect.FromMinMax(fingertip - _handSize, fingertip + _handSize);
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

    /// <summary>Returns an area that is given from his position.</summary>
    static Rect From(Vector2 body, Rect area) => area with { X = area.X + body.X, Y = area.Y + body.Y };

    static float AreaOf(Rect area) => area.Width * area.Height;

    /// <summary>How he reaches for the target.</summary>
    /// <param name="Angle">
    /// The arm's angle in degrees: 0 is level, and 90 straight up. Beyond that, he stands on the target's other side.
    /// </param>
    /// <param name="Gap">The distance that remains between his fingertip and the touched point.</param>
    /// <param name="Touch">The touched point, in fractions of the way from the target's centre to its edges.</param>
    readonly record struct Reach(float Angle, float Gap, Vector2 Touch)
    {
        public static Reach operator +(Reach a, Reach b) => new(a.Angle + b.Angle, a.Gap + b.Gap, a.Touch + b.Touch);

        public static Reach operator *(float scale, Reach reach) =>
            new(scale * reach.Angle, scale * reach.Gap, scale * reach.Touch);
    }
}
