using System.Numerics;

namespace MeshTools;

/// <summary>
/// Builds filled polygons, one request at a time. A request with too few points, or whose outline can't be
/// triangulated, is dropped without a call of its handler.
/// </summary>
public sealed class Mesh2D : ShapeBuilder<Mesh2D>
{
    public const int MINIMUM_POINTS_FOR_MESH = 4;

    /// <param name="ReusedShape">The shape to refill, or null to create one.</param>
    sealed record MeshBuilderVO(
        IReadOnlyList<Vector2> Points,
        Action<Shape>? CompletedHandler,
        Color Col,
        Material? Mat,
        bool Thread,
        Shape? ReusedShape
    );

    readonly Queue<MeshBuilderVO> _queue = [];
    bool _running;

    /// <summary>If true, UVs run from 0 to 1 across the bounding box; otherwise across <see cref="UVBounds"/>.</summary>
    public bool UseBoundingBoxUVs { get; set; } = true;

    public Vector2 UVBounds { get; set; }

    /// <summary>Requests a new polygon. If nothing is queued and no thread is used, it is complete on return.</summary>
    /// <param name="color">White by default.</param>
    /// <param name="useThread">True to triangulate on a worker thread. The handler still runs on the main thread.</param>
    public void Build(
        IReadOnlyList<Vector2> points,
        Action<Shape>? completedHandler,
        Color? color = null,
        Material? material = null,
        bool useThread = false
    ) => Enqueue(new(points, completedHandler, color ?? Color.White, material, useThread, null));

    /// <summary>Like <see cref="Build"/>, but replaces the mesh, colour and material of a built shape.</summary>
    public void ReBuild(
        SceneObject built,
        IReadOnlyList<Vector2> points,
        Action<Shape>? completedHandler,
        Color? color = null,
        Material? material = null,
        bool useThread = false
    ) => Enqueue(new(points, completedHandler, color ?? Color.White, material, useThread, built.Require<Shape>()));

    void Enqueue(MeshBuilderVO request)
    {
        _queue.Enqueue(request);
        ProcessQueue();
    }

    void ProcessQueue()
    {
        while (!_running && _queue.TryDequeue(out var request))
        {
            Vector2[] points = [.. request.Points];
            if (points.Length < MINIMUM_POINTS_FOR_MESH)
                continue;
            if (request.Thread)
                StartWorker(request, points);
            else
                Complete(request, points, Triangulate(points));
        }
    }

    void StartWorker(MeshBuilderVO request, Vector2[] points)
    {
        _running = true;
        Polygon? polygon = null;
        Run(ThreadManager.Start(Work, Finish, delay: 0));

        void Work(object? id)
        {
            polygon = Triangulate(points);
            ThreadManager.Stop((int)id!);
        }

        void Finish()
        {
            _running = false;
            Complete(request, points, polygon);
            ProcessQueue();
        }
    }

    /// <summary>Returns null on any failure, because a worker that threw would block the queue for ever.</summary>
    Polygon? Triangulate(Vector2[] points)
    {
        try
        {
            return new Polygon(points);
        }
        catch (Exception failure)
        {
            World.Log.Error($"A polygon can't be built: {failure.Message}");
            return null;
        }
    }

    void Complete(MeshBuilderVO request, Vector2[] points, Polygon? polygon)
    {
        if (polygon is null || (request.ReusedShape is not null && !request.ReusedShape.Exists()))
            return;
        var shape = request.ReusedShape ?? NewShape("DrawnObject", request.Col, request.Mat);
        shape.Object.Require<MeshRenderer>().Material = request.Mat;
        shape.BoundingBox = polygon.Bounds.Size;
        shape.UVBounds = UVBounds;
        shape.Points = points;
        shape.Polygon = polygon;
        shape.Col = request.Col;

        var uvSize = UseBoundingBoxUVs ? shape.BoundingBox : UVBounds;
        var uvs = polygon.Corners.Select(corner =>
            Object.PointToWorld(new Vector3(corner - polygon.Bounds.Min, 0)).AsVector2() / uvSize
        );
        // Reversed, because front faces wind clockwise.
        var triangles = Enumerable
            .Range(0, polygon.Corners.Count / 3)
            .SelectMany(IEnumerable<int> (t) => [3 * t + 2, 3 * t + 1, 3 * t]);
        Fill(shape.Mesh, polygon.Corners, [.. uvs], [.. triangles], request.Col);
        request.CompletedHandler?.Invoke(shape);
    }
}
