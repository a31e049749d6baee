/*
 * Puts meshes of lines, circles and stars in two rows above a spline hung with sprites and a
 * moving wave. Build wires up the components: the line drawer sits on the stage, while the spline,
 * its decorator and Shapes share one object. Shapes does the drawing, creating the meshes once in
 * OnStarted and then, on each frame, reshaping the ring and the wave that it keeps in fields.
 */
using System.Numerics;
using MeshTools;

namespace Zorvane.Showcase;

/// <summary>Shows the 2D mesh toolkit: lines, circles, combined polygons, and stars along a spline.</summary>
static class ShapesScene
{
    static readonly Color _coral = Color.Hex("#FF5D5D");
    static readonly Color _grape = Color.Hex("#7B4FE0");
    static readonly Color _lagoon = Color.Hex("#16B8A6");
    static readonly Color _sky = Color.Hex("#2F93E2");

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var stage = ShowcaseScenes.Stage("#FFF0CF");
        // Added to the camera's object and handed to Shapes below, which draws the wave with it.
        var lines = stage.Add<LineGL>();
        var spline = new BezierSpline
        {
            Points = [new(20, -140, 0), new(120, -20, 0), new(180, -230, 0), new(290, -110, 0)],
        };
        var decorator = new SplineDecorator
        {
            spline = spline,
            template = new SceneObject("Star", scale: 0.6f) { new SpriteRenderer { Sprite = art["star"] } },
            frequency = 36,
            lookForward = true,
        };
        return
        [
            stage,
            new SceneObject("Stars")
            {
                spline,
                decorator,
                new Shapes { Lines = lines },
            },
        ];
    }

    sealed class Shapes : Component
    {
        /// <summary>
        /// Must be set by whoever creates the component, as OnStarted uses it without a check.
        /// </summary>
        public LineGL Lines = null!;

        /// <summary>
        /// Filled in OnFrame; when OnStarted passes it on, its 40 points are still zero.
        /// </summary>
        readonly Vector3[] _wave = new Vector3[40];
        Shape _ring = null!;

        protected override void OnStarted()
        {
            // Centred near the origin, so that Move alone decides where each copy of the line
            // appears.
            Vector2[] zigzag = [new(-60, -25), new(-25, 25), new(10, -25), new(60, 20)];
            Move(Line2D.Instance.Build(zigzag, 12, _coral), -230, 85);
            Move(Line2D.Instance.BuildLinkedSpline<BaseLineStyle>(zigzag, 12, _grape), -80, 85);
            // The marker is tuned for small units.
            var stroke = zigzag.Select(point => point / 60).ToList();
            // The points were divided by 60 and the object is scaled by 60, which restores the
            // size: -60 becomes -1 and then -60 again. The width of 0.2 likewise shows as 12, like
            // the two lines before it.
            Move(Line2D.Instance.BuildLinkedSpline<MarkerLineStyle>(stroke, 0.2f, _lagoon), 70, 85).LocalScale = new(
                60
            );
            Move(Circle2D.Instance.Build(36, 48, _sky), 230, 85);
            _ring = Circle2D.Instance.Build(36, 48, _coral, innerHoleRadius: 20);
            Move(_ring, 230, -15);
            Combine(-230, _grape, (shape, other) => shape.Add(other));
            Combine(-80, _lagoon, (shape, other) => shape.Subtract(other));
            // The shape comes through the callback instead of a return value, so it is placed
            // there. Its points already lie around x = 70, and the move adds only the height.
            Mesh2D.Instance.Build(Star(Vector2.UnitX * 70), shape => Move(shape, 0, -15), _sky, useThread: true);
            Object.Require<SplineDecorator>().AddItems();
            Lines.BuildContinuousLine(_wave, 8, _grape);
        }

        protected override void OnFrame()
        {
            var time = (float)World.Time.Now;
            // Radius, segments and hole repeat the values from OnStarted, so that only the filled
            // part changes. It swings between 60 - 39 = 21 and 60 + 39 = 99 percent.
            Circle2D.Instance.Rebuild(
                _ring.Object,
                36,
                48,
                innerHoleRadius: 20,
                percentFilled: 60 + 39 * MathF.Sin(time)
            );
            // The points run from x = -290 to -290 + 39 * 7 = -17, at heights between -150 and
            // -100. The growing time shifts the phase, which makes the wave travel to the left.
            for (var i = 0; i < _wave.Length; i++)
                _wave[i] = new Vector3(-290 + i * 7, -125 + 25 * MathF.Sin(i * 0.3f + 3 * time), 0);
        }

        static SceneObject Move(Shape shape, float x, float y)
        {
            shape.Object.Position = new Vector3(x, y, 0);
            return shape.Object;
        }

        /// <summary>Combines a star with a disc that overlaps it.</summary>
        static void Combine(float x, Color color, Action<Shape, Shape> operation) =>
            Mesh2D.Instance.Build(
                Star(new Vector2(x, -15)),
                star =>
                {
                    // The disc serves only as the second operand: it is placed 24 right of and 10
                    // below the star's centre, combined, and then destroyed so that it does not
                    // stay visible.
                    var disc = Circle2D.Instance.Build(24, 32);
                    Move(disc, x + 24, -25);
                    operation(star, disc);
                    disc.Object.Destroy();
                },
                color
            );

        /// <summary>
        /// Ten corners 36 degrees apart, clockwise from the top, with radii of 48 and 24 in turn.
        /// Corner 0 lies at (0, 48) and corner 1 at about (14.1, 19.4) from the centre.
        /// </summary>
        static List<Vector2> Star(Vector2 centre) =>
            [
                .. Enumerable
                    .Range(0, 10)
                    .Select(i =>
                        centre + new Vector2(float.SinPi(i / 5f), float.CosPi(i / 5f)) * (i % 2 == 0 ? 48 : 24)
                    ),
            ];
    }
}
